/*
 * Builds the view that shows one reward over the whole screen, with its title, its texts and its
 * claim button. Fixed texts, sounds and the button go into the view first; the title and the lower
 * column are then built within one call, which stores their parts in the view on the way. The
 * season pass scene calls Detail with its own unlock line, hands the result to its loader and adds
 * it to the screen as a child.
 */
using QuillmoorGames.Velk.Game.LiveAssets;
using QuillmoorGames.Velk.Game.UI.Controls;

namespace QuillmoorGames.Velk.Scenes.Screens;

public static partial class RewardViews
{
    /// <summary>One reward of a track, with the line that says how it is won.</summary>
    internal static ClaimableRewardFullscreenViewModel Detail(LocalisedString unlockAt)
    {
        var view = new ClaimableRewardFullscreenViewModel
        {
            collectionTitleLocString = Strings.CollectionLevelTitle,
            seasonTitleLocString = Strings.SeasonLevelTitle,
            rankedTitleLocString = Strings.RankedRankTitle,
            unlockAtLocString = unlockAt,
            claimLocString = Strings.ProgressReadyToClaim,
            alreadyClaimedLocString = Strings.ProgressAlreadyClaimed,
            ownedCardLocString = Strings.ProgressOwnedCard,
            ownedLookLocString = Strings.ProgressOwnedLook,
            onClaimCardAudio = Sounds.ClaimReward,
            onClaimXpGenericAudio = Sounds.ClaimReward,
            onClaimXpSpecificAudio = Sounds.ClaimReward,
            onClaimOtherAudio = Sounds.ClaimReward,
            rewardVisualAmount = Widgets.RewardAmount(Display()),
            claimButtonVisual = StateButton(Strings.ProgressClaim),
        };
        // The visual must exist before its button can be read, so this waits until the initialiser
        // has run.
        view.claimButton = view.claimButtonVisual.button;
        view.fullscreenControl = FullscreenCards.Control(
            view.titleLocText = Title().Dock(Anchor.Top, Sizes.Touch, inset: Space.Large, margin: 180).Localised(),
            Column(
                    view.rewardVisualAmount,
                    view.unlockAtLocText = Paragraph().Localised(),
                    view.ownedNote = Paragraph().Tint(Palette.BrassLight).Localised(),
                    view.claimButtonVisual
                )
                .Solid()
                .Dock(Anchor.Bottom, inset: Space.Huge, margin: 2 * Space.Margin)
        );
        // As ties the view to the box around the control and gives the view back, so the caller
        // can both load it and place it.
        return Box(view.fullscreenControl).As(view);
    }
}
