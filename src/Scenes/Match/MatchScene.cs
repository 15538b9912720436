/*
 * Puts the whole match scene together. One MatchScreenViewModel runs through it: the world and the
 * controls are built around it and fill its fields, and the loader and the installer then read
 * them. That fixes the order in Build, as a field read too early would still be null. Loader and
 * installer only hold references; what is to be seen has to be placed among the children of the
 * root at the end.
 */
using QuillmoorGames.Velk.Game.Audio;
using QuillmoorGames.Velk.Game.Loaders;
using QuillmoorGames.Velk.Game.Match;
using QuillmoorGames.Velk.Game.Match.Screens;
using QuillmoorGames.Velk.Scenes.Effects;
using QuillmoorGames.Velk.Scenes.Screens;

namespace QuillmoorGames.Velk.Scenes;

/// <summary>The match: the table, the controls around it, its effects, and what opens over them.</summary>
public static class MatchScene
{
    /// <summary>
    /// Build runs inside the lambda, so nothing is made until the template fills a scene, and each
    /// run makes its own objects.
    /// </summary>
    public static SceneTemplate Scene { get; } = new(SceneNames.Match, scene => scene.Add(Build()));

    /// <summary>Readied behind the loading screen, or the first slots and abilities to glow would hold up the match.</summary>
    static IEnumerable<Material> FirstSeenInPlay =>
        [
            BoardMaterials.Support(Colour.White, isPlayer: true),
            BoardMaterials.Bolt(Colour.White),
            BoardMaterials.Leaning(Shapes.Glow, Colour.White),
            Act.Bolt(Colour.White),
        ];

    static SceneObject Build()
    {
        // Both paintings are started and not awaited, so the build goes on while they may still be
        // at work. The effects below are prepared within the loop, before anything else is built.
        CardTemplates.PaintAhead().Forget();
        ThroneHall.PaintAhead().Forget();
        foreach (var effect in FirstSeenInPlay)
            effect.Prepare();

        var screen = new MatchScreenViewModel();
        var world = MatchWorld.Build(screen);

        // The settings are what the back key opens when nothing else is open.
        var settingsButton = BareButton(Icons.Settings).LeadsBack();
        // The same button goes to the controls, which place it, and to the settings screen, which
        // opens from it. It is therefore made before either.
        var hud = MatchHud.Canvas(screen, settingsButton);
        var (settings, settingsDialog) = SettingsScreen.OpenedBy(settingsButton, screen);
        var surrenderDialog = ConfirmDialogs.Retreat.Build().Hidden();
        // Shares the layer of the loading screen; its negative order puts it beneath what has a
        // higher order there.
        surrenderDialog.As<Canvas>().OnLayer(Layers.Loading, order: -2).OverEverything();
        // Needs the match's result, which MatchHud.Canvas has just set. This one instance is used
        // three times below: on the way to the outcome, in the sequences after the match, and as a
        // child of the scene.
        var firstPack = TutorialScenes.FirstPack(screen.matchEnd!);
        var detailCard = FullscreenCards.Match.Build();
        detailCard.fullscreenControl!.root!.With(new TutorialCover());
        // Gathers what the match needs once it runs. The cards, emotes and interactions built here
        // are taken from the loader again below, so the scene shows the instances that the loader
        // controls. The speed curve runs straight between its points: a fourth ability in a row
        // gets 1.3 + 0.5 * 3 / 9, about 1.47, and from the tenth on it climbs more slowly.
        var loader = new MatchLocationLoader
        {
            matchScreen = screen,
            enterState = STATES.MUSIC_GAME.NONE,
            exitState = STATES.MUSIC_GAME.GAME_STANDARD,
            emotes = MatchHud.Emotes.Build(),
            playerInteractions = MatchHud.Interactions.Build(),
            detailCardScreen = detailCard,
            neverBeforeSeenScreen = FullscreenCards.FirstSight.Build(),
            confirmSurrenderDialog = surrenderDialog,
            dialogs = [surrenderDialog.SceneObject, settingsDialog],
            confirmSurrenderSettings = new()
            {
                Danger = true,
                TitleLocString = Strings.RetreatTitle,
                DescriptionLocString = Strings.RetreatQuestion,
                ConfirmLocString = Strings.RetreatConfirm,
                CancelLocString = Strings.RetreatCancel,
            },
            otherDeviceSettings = new()
            {
                TitleLocString = Strings.OtherDeviceTitle,
                DescriptionLocString = Strings.OtherDeviceText,
                ConfirmLocString = Strings.OtherDeviceTakeBack,
                CancelLocString = Strings.OtherDeviceLeave,
            },

            // A long run of abilities gathers pace, so that no round outstays its welcome.
            abilityComboSpeedCurve = Curve.Linear((0, 1.3f), (1, 1.3f), (10, 1.8f), (25, 2.2f)),
            hideableUIObjects = [hud.SceneObject],
            hideableHandObjects = [screen.playerHand!.SceneObject, screen.opponentHand!.SceneObject],
            playOneCardString = Strings.MatchPlayOneCard,
            gameStartAudio = Sounds.MatchStart,
            wayToOutcome = Template.From(() => TutorialScenes.WayToOutcome(firstPack)),
            afterMatchTimelineSequences = [firstPack],
        };
        // Hands over the board, the hand and the parts of the world. Slot grid and board cards are
        // taken as present, which holds only after the world and the controls have been built.
        var installer = new MatchInstaller
        {
            slotGrid = screen.slotGrid!,
            boardCardLocator = screen.boardCards!,
            playerHandCardLocator = screen.playerHand,
            lineEffectBuilderViewModel = world.LineEffects,
            worldCamera = world.Camera,
            environmentCentre = world.Centre,
            matchDialogueSystem = world.Dialogue,
        };

        // Installer, screen and loader sit on the root as its components, and everything visible
        // hangs below. The effects stage gets the roots of both card screens, though these stand
        // in the drawer layer. A node that is built above but neither listed here nor part of a
        // listed one would not join the scene.
        return new SceneObject(SceneNames.Match, installer, screen, loader)
            .Scored(AudioSection.Game)
            .WithChildren(
                world.Root,
                MatchEffects.Stage(
                    world.Camera,
                    loader.detailCardScreen.fullscreenControl!.root!,
                    loader.neverBeforeSeenScreen.fullscreenControl!.root!
                ),
                CardTemplates.RenderTextures.Build(),
                hud,
                MatchHud.AwaitedRival(),
                Layer(
                    Layers.Drawer,
                    MatchHud.RivalSpeech(),
                    loader.emotes,
                    loader.playerInteractions,
                    loader.detailCardScreen,
                    loader.neverBeforeSeenScreen
                ),
                firstPack,
                MatchHud.NoticesAbove(screen),
                settings,
                surrenderDialog
            );
    }
}
