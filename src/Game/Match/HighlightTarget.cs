using QuillmoorGames.Velk.Game.Match.State;

namespace QuillmoorGames.Velk.Game.Match;

/// <summary>
/// What a tutorial stage may highlight: whatever is of a type, or of those the one that belongs to a team, a card or a
/// slot. Some highlights leave out what the player can't use yet.
/// </summary>
public readonly record struct HighlightTarget(
    string Type,
    int? Team = null,
    CharacterRef? Card = null,
    string? SlotId = null,
    bool IsPlayable = true
)
{
    public FtueStagesModel StagesOf(GameState state) =>
        state.FtueStage is [] ? FtueStagesModel.None : new(state.FtueStage, RelevanceOf);

    public FtueStagesModel.FtueStageValidity RelevanceOf(FtueStage stage) =>
        stage.MakeFtueStageValidityFromHighlights(stage.Highlights.Where(IsMeantBy));

    bool IsMeantBy(FtueHighlight highlight) =>
        highlight.Type == Type
        && (Team is null || highlight.TeamId == Team)
        && (Card is null || Card.Equals(highlight.Character))
        && (SlotId is null || highlight.SlotId == SlotId)
        && (IsPlayable || !highlight.OnlyIfPlayable);
}
