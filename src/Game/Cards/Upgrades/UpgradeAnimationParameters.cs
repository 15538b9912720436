using QuillmoorGames.Velk.Game.UI.Controls;

namespace QuillmoorGames.Velk.Game.Cards;

/// <summary>Plays an upgrade; the task completes when the animation has.</summary>
public delegate Task OnUpgradeCompleted(UpgradeAnimationParameters parameters);

/// <summary>What the screen that plays an upgrade needs to know.</summary>
public sealed class UpgradeAnimationParameters
{
    public required FullCardModel StartCardModel { get; init; }
    public required FullCardModel EndCardModel { get; init; }

    /// <summary>The base that a split moves the card to.</summary>
    public string? SplitBaseId { get; init; }

    /// <summary>Called at the moment when the upgraded card and the smaller wallet may show.</summary>
    public Action? ApplyServerResponse { get; init; }

    public bool IsSplit => !string.IsNullOrEmpty(SplitBaseId);
}
