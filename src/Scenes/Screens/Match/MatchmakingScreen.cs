/*
 * Builds the scene that waits for an opponent: two plates of equal height, the opponent's above
 * and the player's below, with a panel for a private lobby's code and an open area between them.
 * Scene builds Screen first, because the loader takes the area's rectangle from the finished view.
 * Screen builds LobbyCode once and Plate twice, and Plate nests DeckName within Player. Each
 * template fills its view's fields while it lays out the nodes, so a field must be assigned before
 * a later node reads it.
 */
using Games.Quillmoor.UIFramework;
using QuillmoorGames.Velk.Game.Audio;
using QuillmoorGames.Velk.Game.Loaders;
using QuillmoorGames.Velk.Game.Match.Controls;
using QuillmoorGames.Velk.Game.UI.Controls;
using QuillmoorGames.Velk.Scenes.Map;

namespace QuillmoorGames.Velk.Scenes.Screens;

/// <summary>The search for an opponent: a plate for either side, with the city showing between them.</summary>
public static class MatchmakingScreen
{
    const float PlateHeight = 264;
    const float PortraitSize = 192;
    const float ShadeHeight = 620;

    public static SceneTemplate Scene { get; } =
        new(
            SceneNames.Matchmaking,
            scene =>
            {
                // Has to be built before the loader is made: cameraViewRect is set only while the
                // template runs.
                var screen = Screen.Build();
                scene.Add(
                    screen
                        .LoadedBy(
                            new MatchmakingLocationLoader
                            {
                                matchFoundAudio = Sounds.Notice,
                                locationContainmentArea = screen.cameraViewRect,
                                loadingScreenTemplate = Template.From(Shell.WayToMatch),
                                gracePeriodWaitSeconds = 1,
                                navigateBackOnError = true,
                            }
                        )
                        .Scored(AudioSection.Matchmaking)
                );
            }
        );

    /// <summary>
    /// The order of arguments matters. C# evaluates them from left to right, so the page column has
    /// already stored matchmakingPrivateLobbyInfo, with its copyButton, when CopiedNotice reads it
    /// at the end.
    /// </summary>
    public static Template<MatchmakingViewModel> Screen =>
        new(view =>
        {
            view.onOpponentFoundAudio = Sounds.OpponentFound;
            return Layer(
                Layers.Screen,
                Shape(Shapes.FadeDown, Palette.Deep).Dock(Anchor.Top, ShadeHeight).Fades(),
                Shape(Shapes.FadeUp, Palette.Deep).Dock(Anchor.Bottom, ShadeHeight).Fades(),
                PageColumn(
                    Gap(Space.Small),
                    view.opponentNameplateViewModel = Plate(Palette.Opponent).Build().Height(PlateHeight),
                    view.matchmakingPrivateLobbyInfo = LobbyCode.Build(),
                    view.cameraViewRect = Box().Grow().Named("City").RectTransform,
                    view.nameplateViewModel = Plate(Palette.Player).Build().Height(PlateHeight),
                    Footer(view.cancelMatchmakingButton = SecondaryButton(Strings.SearchCancel).LeadsBack().Width(480))
                        .Height(Sizes.Button + Space.Small)
                ),
                Widgets.CopiedNotice(view.matchmakingPrivateLobbyInfo.copyButton)
            );
        });

    static Template<MatchmakingPrivateLobbyInfoViewModel> LobbyCode =>
        new(view =>
        {
            // Kept in a variable because the row is used twice: as a node of the panel and in
            // hasCodeIndicator, as the counterpart of the spinner in loadingCodeIndicator.
            var code = Row(
                    view.codeText = Display()
                        .Plain()
                        .Tint(Palette.BrassLight)
                        .Also(label => label.CharacterSpacing = 0.2f),
                    view.copyButton = IconButton(Icons.Copy).Named("Copy code")
                )
                .Align(Anchor.Centre);
            var waiting = Spinner(Sizes.Touch).AlignSelf(Anchor.Centre);
            (view.hasCodeIndicator, view.loadingCodeIndicator) = ([code], [waiting]);
            (view.hostInstructionLocString, view.joinInstructionLocString) = (
                Strings.SearchHosting,
                Strings.SearchJoining
            );
            // The instruction starts without words. The view holds both wordings, hosting and
            // joining, and one label to put either in.
            return Panel(view.instructionLocText = Paragraph().Localised(), code, waiting)
                .Spaced(Space.Small)
                .With(new MapCover());
        });

    /// <summary>
    /// Both sides share this template and differ by colour alone. The nameplate and the searching
    /// overlay lie in the same box and both start hidden, so one of them has to be shown before the
    /// plate says anything.
    /// </summary>
    static Template<MatchmakingNameplateViewModel> Plate(Colour team) =>
        new(view =>
        {
            view.mappings =
            [
                new(MatchmakingStage.Preparing, Strings.SearchPreparing),
                new(MatchmakingStage.Matchmaking, Strings.SearchRunning),
                new(MatchmakingStage.Cancelling, Strings.SearchCancelling),
            ];
            view.deckSelectionViewModel = DeckName.Build();
            // The deck's row is built first and handed over as a plain node, so it sits under the
            // player's title while this view keeps its own reference to it.
            view.nameplateViewModel = Player(team, view.deckSelectionViewModel).Build();
            view.hideWhileSearching = [view.nameplateViewModel.Hidden().SceneObject];
            view.searchingOverlay = Row(
                    Widgets
                        .Avatar(
                            Box(
                                Icon(Icons.Mask, 84).Tint(Palette.Muted).At(Anchor.Centre).Glimmers(),
                                Spinner(156).At(Anchor.Centre)
                            ),
                            Palette.Faint
                        )
                        .Size(PortraitSize),
                    view.searchingText = Title().AlignText(TextAlignment.Left).Grow().Localised()
                )
                .Spaced(Space.Large)
                .Pad(Space.Large)
                .Hidden();

            var plate = Box(
                Surface(Surfaces.Panel),
                Shape(Shapes.RoundedOutline, team.WithAlpha(0.7f)),
                view.nameplateViewModel,
                view.searchingOverlay
            );
            // The tween sits on the plate itself and shrinks it from 1.08 to its true size: 264
            // units of height start at about 285.
            view.changedTween = plate
                .With(new MapCover())
                .As(new TweenLocalScale { Start = new(1.08f), End = Vector3.One });
            return plate;
        });

    static Template<NameplateViewModel> Player(Colour team, ISceneNode deck) =>
        new(view =>
        {
            // The controller goes on the badge's own object and also refers to the badge, so the
            // badge needs a variable before the row is laid out.
            var badge = Widgets.RankBadge.Build().Size(144);
            return Row(
                    Widgets.Avatar(view.profileImage = Picture().Downloaded(), team).Size(PortraitSize),
                    Column(
                            view.displayName = Title().AlignText(TextAlignment.Left).Plain(),
                            view.playerTitleLocText = Caption().OneLine().FromServer(),
                            deck
                        )
                        .Spaced(Space.Tiny)
                        .Align(Anchor.Left)
                        .Grow(),
                    view.rankedIconController = badge.As(new RankedIconController { rankedIconViewModel = badge })
                )
                .Spaced(Space.Large)
                .Pad(Space.Large);
        });

    static Template<DeckSelectionViewModel> DeckName =>
        new(view =>
            Row(
                    Icon(Icons.Deck, 44).Tint(Palette.Brass),
                    view.deckNameText = Body().Plain().OneLine().Tint(Palette.BrassLight).Grow(),
                    view.invalidImage = Icon(Icons.Warning, 44).Tint(Palette.Bad)
                )
                .Spaced(Space.Small)
        );
}
