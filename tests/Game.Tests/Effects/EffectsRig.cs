using QuillmoorGames.Velk.Game.Audio;
using QuillmoorGames.Velk.Game.Match;
using QuillmoorGames.Velk.Game.Match.Controls;
using QuillmoorGames.Velk.Game.Match.VFX;
using QuillmoorGames.Velk.Game.Match.VFX.VfxPlayers;
using static QuillmoorGames.Velk.Game.Data.Consts;

namespace QuillmoorGames.Velk.Game.Tests;

/// <summary>The real effect service and queue over a board without cards, on which every trigger plays one effect.</summary>
sealed class EffectsRig : IDisposable
{
    readonly SceneObject pools = new("Pools");

    public EffectsRig(ITemplate<BaseMatchVfx> effect)
        : this(new MatchVfxMapping { FallbackData = effect }) { }

    public EffectsRig(MatchVfxMapping mapping)
    {
        Engine = new(bindings =>
        {
            bindings.Instance(Stub.Of<IBoardCardLocator>()).As<IBoardCardLocator>();
            bindings.Instance(Stub.Of<IHandCardLocator>()).As<IHandCardLocator>();
            bindings.Instance(Stub.Of<ISlotLocator>()).As<ISlotLocator>();
            bindings.Instance(Stub.Of<IAudioService>()).As<IAudioService>();
            bindings.Instance(Stub.Of<IMatchService>()).As<IMatchService>();
            bindings.Instance(new LineEffectBuilderViewModel());
            pools.Add(new MatchVfxInstaller(new() { FallbackData = mapping })).Install(bindings);
        });
        Engine.Add(pools);
        Engine.Run(Service.PreloadVfx(new()));
    }

    public TestEngine Engine { get; }
    public IMatchVfxService Service => Engine.Get<IMatchVfxService>();
    public List<BaseMatchVfx> Shown => pools.GetComponentsInChildren<BaseMatchVfx>();

    public static Template<T> Effect<T>(Timeline timeline, Action<T>? adjust = null)
        where T : BaseMatchVfx, new() =>
        new(view =>
        {
            adjust?.Invoke(view);
            return new SceneObject(typeof(T).Name, new TimelinePlayer(timeline));
        });

    public void Play(Parameters? parameters = null, string? id = null) =>
        Engine.Run(Service.PlayVFX(VFXTriggerTypes.Buff, id, parameters));

    public void Channel(string key, Parameters? parameters = null) =>
        Engine.Run(Service.PlayChannellingVFX(key, VFXTriggerTypes.Channelling, "", parameters));

    public void PlayQueue() => Engine.Run(Engine.Get<IScenePlayableDirector>().PlayGraph());

    public void Dispose() => Engine.Dispose();
}
