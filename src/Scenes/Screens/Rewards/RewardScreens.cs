/*
 * Builds the scenes that show granted rewards: a summary that lists them on one page, and a staged
 * sequence with a pack, cards, single assets and card upgrades. Each scene property builds a view
 * from a template, hands it to a location loader and scores it with the gacha reward audio. The
 * templates lay out controls and store them in the view's fields, and parts that belong to a later
 * moment start hidden. In the sequence, several buttons and containers are shared between fields
 * of different view models, so the order of building matters.
 */
using QuillmoorGames.Velk.Game.Audio;
using QuillmoorGames.Velk.Game.Ftue;
using QuillmoorGames.Velk.Game.Loaders;
using QuillmoorGames.Velk.Game.UI.Controls.Containers;
using QuillmoorGames.Velk.Game.UI.Screens;

namespace QuillmoorGames.Velk.Scenes.Screens;

/// <summary>The screens that show what the player has just been granted.</summary>
public static class RewardScreens
{
    public static SceneTemplate SequenceScene { get; } =
        new(
            SceneNames.GachaRewards,
            scene =>
            {
                // Built before the loader is created, because the loader is given the fullscreen
                // card and close button that exist once the template has run.
                var screen = Sequence.Build();
                // The lookups below use null-conditional access, so without a card here the loader
                // gets a null card and a null close button instead of the build throwing.
                var card = screen.cardUpgradeNotificationScreenViewModel.cardCollectionCardFullscreen;
                scene.Add(
                    screen
                        .LoadedBy(
                            new GachaRewardsScreenLocationLoader
                            {
                                changeModelType = ChangeModelType.Transition,
                                navigateBackOnError = true,
                                cardCollectionFullscreen = card,
                                closeButton = card?.fullscreenControl?.closeButton,
                            }
                        )
                        .Scored(AudioSection.GachaReward)
                );
            }
        );

    public static SceneTemplate SummaryScene { get; } =
        new(
            SceneNames.BundleRewards,
            scene =>
                scene.Add(
                    Summary.Build().LoadedBy(new BundleRewardsScreenLocationLoader()).Scored(AudioSection.GachaReward)
                )
        );

    /// <summary>
    /// The page's tile view is created as the argument of Spoils and then attached with With. The
    /// argument is evaluated first, so both receive the same instance.
    /// </summary>
    public static Template<BundleRewardsScreenViewModel> Summary =>
        new(view =>
        {
            (view.rewardsSummaryLocString, view.noRewardsLocString) = (Strings.RewardsSummary, Strings.RewardsNone);
            (view.currencyGainedAudio, view.cosmeticGainedAudio, view.seasonPassXpGainedAudio) = (
                Sounds.ManyCoins,
                Sounds.RewardUnlocked,
                Sounds.CardXp
            );
            var page = WidePageColumn(
                Gap(Space.Huge),
                view.rewardsSummaryLocText = Figure(size: TypeSize.Body).Wrapping().Localised(),
                Stack(
                        view.emblem = Icon(Icons.Gift, 216).Tint(Palette.BrassLight).At(Anchor.Centre).SceneObject,
                        Widgets.Spoils(view.tiles = new()).With(view.tiles)
                    )
                    .Pad(0, Space.Large)
                    .Grow(),
                Footer(
                        view.viewButton = SecondaryButton(Strings.RewardsViewCard, Icons.Cards),
                        view.continueButton = PrimaryButton(Strings.ProgressContinue).LeadsBack()
                    )
                    .Width(Sizes.ContentWidth)
                    .AlignSelf(Anchor.Centre)
            );

            // The ground and the celebration come before the page, which keeps them behind the
            // text and buttons.
            return Layer(Layers.Screen, Reveals.Ground(), Reveals.Celebration(), page);
        });

    static Template<GachaRewardsScreenViewModel> Sequence =>
        new(view =>
        {
            view.tapToContinueLocString = Strings.RewardsAvatarHint;
            // Stands in for the fullscreen control's own close button when an asset is shown. It
            // looks like the later "leave" button but carries no tutorial id.
            var done = PrimaryButton(Strings.ProgressContinue)
                .LeadsBack()
                .Width(480)
                .At(Anchor.Bottom, y: Space.Margin);
            // The wrapper is hidden and not the button, so showing the wrapper is enough to reveal
            // "done" inside it.
            var ending = Box(done).Hidden();
            var control = view.fullScreenControlViewModel = FullscreenCards.ControlOn(
                // It lies on the ground of the cards that come before and after.
                ground: null,
                view.assetRevealViewModel = Reveals.Asset.Build().Hidden(),
                ending,
                view.tapToContinueText = Caption()
                    .Centred()
                    .Dock(Anchor.Bottom, Space.Margin, inset: 240)
                    .Hidden()
                    .Localised()
            );
            // The control's own button must be destroyed before the fields are reassigned; the
            // other way round, this call would destroy "done".
            control.closeButton!.SceneObject.Destroy();
            (control.closeButton, control.closeButtonContainer) = (done, done.SceneObject);
            // The asset reveal gets the hidden wrapper, not the button, so that what it shows is
            // the object that was hidden.
            view.assetRevealViewModel.continueButton = ending;

            // Keeps the notice's fullscreen card at hand, because its close button joins the
            // shared list of closing buttons below.
            var upgrade = (
                view.cardUpgradeNotificationScreenViewModel = CardUpgrades.Gained.Build().Hidden()
            ).cardCollectionCardFullscreen!;
            var leave = PrimaryButton(Strings.ProgressContinue)
                .LeadsBack()
                .Width(480)
                .At(Anchor.Bottom, y: Space.Margin)
                .With(new FtueButton { Id = "rewards_continue" });
            // A clear button over the whole area, so that a press beside "leave" counts too. It
            // goes into the box first, which leaves "leave" on top of it.
            var anywhere = Scrim().Tint(Colour.Clear).As(new Button());
            var closing = Box(anywhere, leave).Hidden();

            // The last card loses the stage's light with its words, and must not end in the dark.
            var light = Glory(Sunburst(Palette.Lamp.WithAlpha(0.45f), 1700)).Fades().Hidden();
            // The light hangs under the reward card and the closing box under the screen layer, so
            // hiding or showing one does not affect the other. Both are listed here to be switched
            // together.
            view.closeButtonContainers = [light, closing];
            // Gathers the ways out from all the stages: the two in the closing box, the asset's
            // button and the upgrade notice's own. A new closing control has to be added here as
            // well.
            view.closeButtons = [leave, anywhere, done, upgrade.fullscreenControl!.closeButton!];
            view.packOpening = Reveals.Pack.Build().Hidden();
            view.cardRewardViewModel = Reveals.Card.Build().Hidden();
            view.cardRewardViewModel.rewardGachaCard.WithChildren(light);
            // Moves the light ahead of the card's other children, so that it shines from behind
            // them instead of covering the face.
            light.Transform.SetAsFirstSibling();
            // The pack is split between two layers: its backlight lies in the screen layer under
            // the cards, while the pack itself lies in the dialog layer above them. The clear
            // "Next" button comes before the closing box, so once that box is shown it takes the
            // presses that would otherwise go to "Next".
            return new SceneObject(nameof(Sequence)).WithChildren(
                Layer(
                    Layers.Screen,
                    Reveals.Ground(),
                    Portrait(
                        view.packOpening.backlight,
                        view.cardRewardViewModel,
                        view.continueButton = Scrim().Tint(Colour.Clear).Named("Next").As(new Button()),
                        closing
                    )
                ),
                view.fullScreenControlViewModel,
                view.cardUpgradeNotificationScreenViewModel,
                Layer(
                    Layers.Dialog,
                    Portrait(
                        // Whatever comes first is there already when the wrapper falls.
                        view.packOpening,
                        view.unclaimedNote = Caption(Strings.RewardsUnclaimed)
                            .Centred()
                            .Dock(Anchor.Top, Space.Margin, inset: Space.Margin)
                            .Hidden()
                            .SceneObject
                    ),
                    view.skipButton = SkipButton().Hidden()
                )
            );
        });
}
