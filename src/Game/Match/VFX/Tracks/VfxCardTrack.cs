using QuillmoorGames.Velk.Game.Cards;
using QuillmoorGames.Velk.Game.Match.VFX.PropertyTableHandlers;
using QuillmoorGames.Velk.Game.UI.Controls;

namespace QuillmoorGames.Velk.Game.Match.VFX.Tracks;

/// <summary>A clip that acts on the card of its track.</summary>
public interface IVfxCardClip
{
    ClipBehaviour CreateBehaviour(TimelinePlayer player, VfxCard card);
}

/// <summary>Hands the <see cref="VfxCard"/> that it is bound to to each of its clips.</summary>
public sealed class VfxCardTrack : Track
{
    public override ClipBehaviour CreateBehaviour(TimelinePlayer player, TimelineClip clip) =>
        clip is IVfxCardClip cardClip && player.GetBinding(this) is VfxCard card
            ? cardClip.CreateBehaviour(player, card)
            : base.CreateBehaviour(player, clip);
}

/// <summary>Hides or shows the card's name, cost or power for the length of the clip.</summary>
public sealed class VfxCardHideElementClip : TimelineClip, IVfxCardClip
{
    public ElementVisibility[] elementVisibilities = [];
    public int priority = 20;

    public enum Element
    {
        Name = 1,
        Cost = 2,
        Power = 3,
    }

    public ClipBehaviour CreateBehaviour(TimelinePlayer player, VfxCard card) =>
        new VfxCardHideElementBehaviour(
            card,
            new()
            {
                ShowName = Shows(Element.Name),
                ShowCost = Shows(Element.Cost),
                ShowPower = Shows(Element.Power),
            },
            priority
        );

    bool? Shows(Element element) => elementVisibilities.LastOrDefault(entry => entry.Element == element)?.Value;

    public sealed record ElementVisibility(Element Element, bool Value);
}

sealed class VfxCardHideElementBehaviour(VfxCard card, FullCardVisibility.Values values, int priority) : ClipBehaviour
{
    // Kept, since the effect lets go of its card before it stops its timeline.
    FullCardVisibility? visibility;

    public override void OnClipPlay()
    {
        visibility = card.FullCard?.FullCardVisibility;
        visibility?.Add(nameof(VfxCardHideElementBehaviour), values, priority);
    }

    public override void OnClipPause() => visibility?.Remove(nameof(VfxCardHideElementBehaviour));
}
