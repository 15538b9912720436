/*
 * Builds the emote stages over the two plates and the panels that the plates open. Emotes and
 * Interactions are the entry points: their templates fill the fields of the view models with the
 * parts they build. Both panels go through SidePanel, which puts the pile counts above rows of the
 * panel's own: emotes to choose from in the player's, a mute button in the opponent's.
 */
using QuillmoorGames.Velk.Game.Match.Emotes;

namespace QuillmoorGames.Velk.Scenes;

public static partial class MatchHud
{
    const float PanelWidth = 744;
    /// <summary>
    /// Lifts a panel clear of the bar at the screen's edge: the bar's own inset, its height, then a
    /// gap.
    /// </summary>
    const float PanelInset = BottomInset + BarHeight + Space.Medium;

    /// <summary>Plays each side's emotes over its plate, where they hide neither a card nor a slot.</summary>
    public static Template<DisplayEmotesViewModel> Emotes { get; } =
        new(view =>
            Layer(
                    Layers.Bars,
                    Portrait(
                        view.playerEmote = EmoteStage().AtPlayersPlate(),
                        view.opponentEmote = EmoteStage()
                            .Stands(tall: new(Anchor.TopLeft, Edge, Edge), beside: new(Anchor.TopLeft))
                    )
                )
                .OnLayer(Layers.Bars, 1)
        );

    /// <summary>The panels that the two plates open.</summary>
    public static Template<PlayerInteractionsViewModel> Interactions { get; } =
        new(view =>
            Layer(
                Layers.Drawer,
                view.playerInteraction = OwnPanel.Build().Hidden(),
                view.opponentInteraction = OpponentPanel.Build().Hidden()
            )
        );

    static Template<PlayerInteractionViewModel> OwnPanel =>
        new(view =>
        {
            var faces = Row().Align(Anchor.Centre).Spaced(Space.Small);
            // The column width matches the 216 given to EmoteChoice below, so change them
            // together. Three columns take 648 of PanelWidth's 744, which leaves 96 for two gaps
            // and the padding on both sides.
            var phrases = Grid(3, 216, Sizes.Touch).Spaced(Space.Small).Align(Anchor.Top);
            // The row stays empty here: the view model gets it as the container, with the template
            // for one choice.
            view.visualEmotesContainer = faces.As(
                new EmotesContainerViewModel { container = faces.Transform, template = EmoteChoice(124) }
            );
            view.emotesContainer = phrases.As(
                new EmotesContainerViewModel { container = phrases.Transform, template = EmoteChoice(216) }
            );
            return SidePanel(view, Anchor.BottomLeft, faces, phrases).Named(nameof(OwnPanel));
        });

    static Template<PlayerInteractionViewModel> OpponentPanel =>
        new(view =>
        {
            (view.muteLocString, view.unmuteLocString) = (Strings.HudMute, Strings.HudUnmute);
            // The label is stored in muteText while the button is being built, so the view can
            // swap the two strings set above on it.
            return SidePanel(
                    view,
                    Anchor.TopLeft,
                    view.muteButton = SecondaryButton(Icon(Icons.Muted, 54), view.muteText = ButtonText().Localised())
                )
                .Named(nameof(OpponentPanel));
        });

    static Template<PlayerMatchDetailsViewModel> Piles =>
        new(view =>
            Row(
                    Pile(Icons.Deck, Strings.HudPileDeck, view.deckCounterText = Figure()),
                    Pile(Icons.Cards, Strings.HudPileHand, view.handCounterText = Figure()),
                    Pile(Icons.Swords, Strings.HudPileDefeated, view.defeatedCounterText = Figure()),
                    Pile(Icons.Skull, Strings.HudPileDestroyed, view.murderedCounterText = Figure())
                )
                .Spaced(0)
        );

    /// <summary>
    /// The scrim comes first, so the panel lies over it and a press beside the panel reaches the
    /// dismiss button. In a wide window the sideways inset is 0 and BottomInset drops out, because
    /// BesideTable already measures from the corner of the columns.
    /// </summary>
    static SceneObject SidePanel(PlayerInteractionViewModel view, Anchor corner, params IEnumerable<ISceneNode> rows) =>
        Box(
                view.dismissButton = Scrim()
                    .Tint(Palette.Scrim.WithAlpha(0.4f))
                    .Named("Dismiss")
                    .As(new Button())
                    .LeadsBack(),
                Portrait(
                    Column([view.playerDetails = Piles.Build(), Divider(), .. rows])
                        .Pad(Space.Large)
                        .On(Surfaces.Frame)
                        .Width(PanelWidth)
                        .Stands(tall: new(corner, Edge, PanelInset), beside: new(corner, 0, BarHeight + Space.Medium))
                        .Pops()
                )
            )
            .Fades();

    /// <summary>
    /// Starting from no width and growing, the piles share the row equally, however long their
    /// captions are in a language.
    /// </summary>
    static SceneObject Pile(Sprite icon, LocalisedString name, Label count) =>
        Column(
                Row(Icon(icon, 48).Tint(Palette.Brass), count).Spaced(Space.Small).Align(Anchor.Centre),
                Caption(name).Centred()
            )
            .Spaced(0)
            .Width(0)
            .Grow();

    static Template<EmotesViewModel> EmoteChoice(float width) =>
        new(view =>
        {
            view.emotesMapping = EmoteTemplates.All;
            var face = Box();
            // The view gets the empty box inside the button, not the button itself, so the emote's
            // face lies within the frame and the button keeps its size.
            view.rootContainer = face.Transform;
            return view.button = Box(face).On(Surfaces.Secondary).Size(width, Sizes.Touch).Clickable();
        });

    /// <summary>
    /// Has no button: the part is its own container and is as large as a plate, so an emote is laid
    /// out against the plate's bounds. The container is set afterwards because the transform is
    /// there only once the part is made.
    /// </summary>
    static EmotesViewModel EmoteStage() =>
        Part(new EmotesViewModel { emotesMapping = EmoteTemplates.All })
            .Size(PlateWidth, BarHeight)
            .Also(view => view.rootContainer = view.Transform);
}
