/*
 * Carries two streams for effects that wait for something: the manual location trigger and the
 * events of the match. Events come from PostEvent, called from outside or by PostEventsForType
 * when certain effects are played, and GetEventObservable narrows them by mask and parameters.
 * Nothing is replayed, so a listener must subscribe before the event is posted.
 */
using static QuillmoorGames.Velk.Game.Data.Consts;

namespace QuillmoorGames.Velk.Game.Match.VFX;

public sealed partial class MatchVfxService
{
    readonly Subject<bool> locationVfxTrigger = new();
    readonly Subject<MatchEventTrigger> matchEvents = new();

    public IObservable<bool> LocationVfxManualTrigger => locationVfxTrigger;

    public void ManuallyTriggerLocationVfx(bool success) => locationVfxTrigger.OnNext(success);

    public void PostEvent(MatchEventForVfx matchEvent, Parameters? parameters = null) =>
        matchEvents.OnNext(new(matchEvent, parameters));

    /// <summary>
    /// The argument is a mask that must contain the posted event: CardDestroyed with CardDefeated
    /// is 12, which lets 4 and 8 through but not 2. Any is -1, with all bits set, and lets each
    /// event through.
    /// </summary>
    public IObservable<Unit> GetEventObservable(
        MatchEventForVfx matchEvent,
        Parameters? parametersToMatch = null,
        object? context = null
    ) =>
        matchEvents
            .Where(trigger => matchEvent.HasFlag(trigger.MatchEvent) && trigger.Carries(parametersToMatch))
            .Do(trigger => GameLogger.Debug($"External VFX Event triggered for event {trigger.MatchEvent}", context))
            .AsUnit();

    void PostEventsForType(VFXTriggerTypes type, Parameters parameters)
    {
        var matchEvent = type switch
        {
            VFXTriggerTypes.Destroy => MatchEventForVfx.CardDestroyed,
            VFXTriggerTypes.Defeat => MatchEventForVfx.CardDefeated,
            VFXTriggerTypes.TriggerFailed => MatchEventForVfx.TraitFailed,
            _ => MatchEventForVfx.None,
        };
        if (matchEvent != MatchEventForVfx.None)
            PostEvent(matchEvent, parameters);
    }

    readonly record struct MatchEventTrigger(MatchEventForVfx MatchEvent, Parameters? Parameters)
    {
        /// <summary>
        /// Each expected pair must be among the posted ones and equal to it; extra posted values do
        /// not matter. A missing or null posted value fails the match, and so does an event posted
        /// without parameters.
        /// </summary>
        public bool Carries(Parameters? expected) =>
            MatchEvent.IgnoresParameters()
            || expected is null
            || (
                Parameters is { } posted
                && expected.All(pair => posted.GetValueOrDefault(pair.Key)?.Equals(pair.Value) == true)
            );
    }
}
