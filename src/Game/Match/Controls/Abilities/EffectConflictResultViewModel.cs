/*
 * Plays the conflicts of the stored model rather than of the incoming one, so a result that
 * arrives in one Transition is played in the next. The ids in started keep a conflict from playing
 * twice, and show which effects to stop once their conflict has left the stored model.
 */
using QuillmoorGames.Velk.Game.Match.VFX;
using static QuillmoorGames.Velk.Game.Data.Consts;

namespace QuillmoorGames.Velk.Game.Match.Controls;

/// <summary>Plays each settled conflict once. It runs a state behind, so that the blow lands as the losers leave.</summary>
public sealed class EffectConflictResultViewModel : AnimatedViewModel<EffectConflictResultModel>
{
    readonly HashSet<string> started = [];

    [Inject]
    IMatchVfxService matchVfxService = null!;

    [Inject]
    IBoardCardLocator boardCardLocator = null!;

    protected override async Task Transition(EffectConflictResultModel newModel)
    {
        var conflicts = Model?.ConflictStates ?? [];
        foreach (var conflict in conflicts.Where(conflict => !started.Contains(conflict.Id)))
        {
            var parameters = new Parameters
            {
                [VFXParameters.WinningCard] = boardCardLocator.GetBoardCard(conflict.WinningCharacter),
                [VFXParameters.LosingCards] = conflict.LosingCharacters.ConvertAll(boardCardLocator.GetBoardCard),
            };
            await matchVfxService.PlayChannellingVFX(
                conflict.Id,
                VFXTriggerTypes.ConflictResult,
                conflict.VfxId,
                parameters
            );
            // Added only after the effect has been awaited, so a play that throws is not marked as
            // done. The filter above runs lazily, so a repeated id later in the same list is
            // skipped.
            started.Add(conflict.Id);
        }

        foreach (var id in started.Except(conflicts.Select(conflict => conflict.Id)))
            matchVfxService.StopChannellingVFX(id, VFXTriggerTypes.ConflictResult);
        StoreModel(newModel);
    }

    protected override void OnModelChanged(EffectConflictResultModel model) { }
}
