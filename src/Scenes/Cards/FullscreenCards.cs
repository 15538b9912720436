/*
 * Builds the large view of a single card and two screens around it, one for a match and one for a
 * card seen for the first time. ControlOn assembles the details, the badges, the stage with the
 * card, and a root that starts hidden and fades in. Its order matters: Stage passes the view on to
 * UpgradeEffects, which needs the details and leaves behind the timeline for the player made at
 * the end. Behind, LeaveRoomFor and DimDuringUpgrade then adapt a finished control, finding its
 * parts through its fields and their parents.
 */
using Games.Quillmoor.UIFramework;
using QuillmoorGames.Velk.Game.UI.Controls;
using QuillmoorGames.Velk.Game.UI.Screens;

namespace QuillmoorGames.Velk.Scenes;

/// <summary>The screens that show one card large.</summary>
public static partial class FullscreenCards
{
    public const float CardWidth = 640;
    /// <summary>
    /// Derived from the width, so that the card keeps the proportions of the card templates.
    /// </summary>
    public const float CardHeight = CardWidth / CardTemplates.Aspect;

    /// <summary>How far the card's middle is above the screen's.</summary>
    public const float CardRise = 250;

    public static Template<MatchCardFullscreenViewModel> Match { get; } =
        new(view =>
        {
            view.seduceVfx = Flourishes.Motes(Palette.Veil.Lighter(0.3f), Icons.HeartFilled).Hidden().SceneObject;
            view.fullscreenControl = Control();
            view.fullscreenControl.Behind(view.seduceVfx);
            // As a child of the details, the highlight slides in and out with them.
            view.fullscreenControl.cardDetails!.WithChildren(
                view.ftueHighlight = Highlight().Glimmers().Hidden().SceneObject
            );
            return Box(view.fullscreenControl);
        });

    public static Template<NeverBeforeSeenFullscreenViewModel> FirstSight { get; } =
        new(view =>
        {
            (view.clanToColourMapping, view.clanToLocString, view.titleLocString) = (
                ClanTables.Colours,
                ClanTables.Names,
                Strings.CardFirstSight
            );
            // The table holds templates that are still to be built; timelineObjectRoot below is an
            // empty place behind the card.
            view.clanToTimelineObjectMapping = ClanTables.Templates(clan => Flourishes.OfClan(clan, burstAt: 0.15f));
            // Each material pairs a clan's icon with its colour, so one image can show any sign by
            // a change of material.
            view.clanToMaterialMapping = new() { FallbackData = Logo(ClanLook.None), Rows = ClanTables.Each(Logo) };

            // Made before the control, because the bar among the control's arguments is stored in
            // it and read by SeenWhile. The bar is seen only while its fill is below 1, so a full
            // one stays hidden.
            var countdown = view.timeRemaining = new TimeRemainingViewModel();
            view.fullscreenControl = Control(
                Column(
                        Row(view.clanLogo = Photo().Size(72), view.newCardText = Title(Strings.CardNew))
                            .Spaced(Space.Small)
                            .Align(Anchor.Centre),
                        view.titleLocText = Figure().Localised()
                    )
                    .Spaced(0)
                    .Dock(Anchor.Top, inset: Space.Margin, margin: 180),
                Bar(countdown.progressBar = BarFill())
                    .With(countdown)
                    .SeenWhile(() => countdown.progressBar.FillAmount < 1)
                    .Dock(Anchor.Bottom, Space.Medium, inset: 132, margin: 240),
                Caption(Strings.BoardContinue).Centred().Glimmers().Dock(Anchor.Bottom, Space.Margin, inset: 168)
            );
            view.fullscreenControl.Behind(view.timelineObjectRoot = Box().Transform);
            return Box(view.fullscreenControl);

            static Material Logo(ClanLook clan) => new() { MainTexture = clan.Icon.Texture, Colour = clan.Colour };
        });

    /// <summary>
    /// The large card with its labels over a blurred screen, hidden at first. The extras place themselves in the
    /// portrait column and come and go with it; the lowest 360 units and the top left corner are free for them. Those with
    /// buttons are solid, as a click that just misses one would close the card.
    /// </summary>
    public static FullscreenControlViewModel Control(params IEnumerable<ISceneNode?> extras) =>
        ControlOn(Frost(plain: Palette.Deep), extras);

    public static FullscreenControlViewModel ControlOn(ISceneNode? ground, params IEnumerable<ISceneNode?> extras)
    {
        var view = new FullscreenControlViewModel
        {
            fullStartCardScale = new(0.6f),
            fullEndCardScale = Vector3.One,
            cardTweenDuration = Pace.Normal,
            cardTweenEase = Ease.OutCubic,
            openAudio = Sounds.CardPeek,
            closeAudio = Sounds.CardPutDown,
            closeButton = IconButton(Icons.Close).LeadsBack(),
            cardDetails = CardLabels
                .Details.Build()
                .Width(888)
                .At(Anchor.Centre, y: CardRise - CardHeight / 2 - Space.Huge),
        };
        // With its pivot on the upper edge, the block hangs Space.Huge below the card and grows
        // downwards as its text gets longer, not into the card.
        view.cardDetails.RectTransform.Pivot = new(0.5f, 1);
        // The same object under a second field, not a copy.
        view.cardUpgradeDetails = view.cardDetails.upgradeDetails;
        view.enterTimeline = view.cardDetails.As(
            new TweenPlayer(Transitions.SlideIn(view.cardDetails, new(0, -Space.Huge)))
        );
        view.exitTimeline = view.cardDetails.As(
            new TweenPlayer(Transitions.SlideOut(view.cardDetails, new(0, -Space.Huge)))
        );

        // Centred 90 units above the card's upper edge. CardUpgrades finds this row as the parent
        // of the rarity text, so that text must remain a direct child.
        var badges = Row(
                view.cardLevelText = CardLabels.Level.Build(),
                view.cardRarityText = CardLabels.Rarity.Build(),
                view.editionContainer = Chip(
                        Palette.BrassLight,
                        view.editionText = Figure(size: TypeSize.Body).FromServer()
                    )
                    .Height(66)
                    .Hidden()
            )
            .At(Anchor.Centre, y: CardRise + CardHeight / 2 + 90);
        // Has no size: it is merely a point 180 units below the card's lower edge, on which
        // UpgradeEffects centres its notices.
        var news = Box().Size(0).At(Anchor.Centre, y: CardRise - CardHeight / 2 - 180);
        // Later children lie over earlier ones: the ground at the back, then the portrait, and
        // last the input blocker, which can thus catch clicks meant for what is below it. Stage
        // runs while the arguments are evaluated, when the badges and the news exist but have no
        // parent yet.
        view.root = Layer(
                Layers.Fullscreen,
                ground,
                Portrait([
                    Box(Stage(view, badges, news), badges, view.cardDetails, news),
                    view.closeButtonContainer = view
                        .closeButton.At(Anchor.TopRight, Space.Margin, Space.Large)
                        .SceneObject,
                    .. extras,
                ]),
                view.inputBlocker = Scrim().Tint(Colour.Clear).Hidden().SceneObject
            )
            .Hidden()
            .SceneObject;
        // Fades the whole root, ground included, while enterTimeline slides only the details.
        view.enterTween =
        [
            view.root.As(
                new TweenCanvasAlpha
                {
                    Start = 0,
                    End = 1,
                    curve = new(Pace.Normal),
                }
            ),
        ];
        // Has to follow the root, because initialRevealTimeline is set deep within Stage; any
        // earlier, the player would get none.
        view.upgradePlayableDirector = Part(view, view.root).As(new TimelinePlayer(view.initialRevealTimeline));
        return view;
    }

    /// <summary>Dims buttons from the press for an upgrade until it has been shown. No click counts meanwhile.</summary>
    public static void DimDuringUpgrade(this FullscreenControlViewModel control, params SceneObject[] buttons) =>
        control.With(
            new Follower(
                () => control.UpdatesGoToNextModel || control.inputBlocker!.ActiveSelf ? 0.4f : 1,
                alpha => Array.ForEach(buttons, button => button.Opacity(alpha))
            )
        );

    /// <summary>Makes the card and what it says as much smaller as a part at the screen's lower edge needs.</summary>
    public static void LeaveRoomFor(this FullscreenControlViewModel control, SceneObject part)
    {
        // The card's upper edge stays where it is.
        const float Top = CardRise + CardHeight / 2;
        var (details, root) = (control.cardDetails!.RectTransform, control.root!.RectTransform);
        // In a control fresh from ControlOn, this box holds the stage, the badges, the details and
        // the news, so they shrink together.
        var exhibit = details.Parent!.SceneObject;
        // Scaling about the centre takes the card's upper edge from Top to Top * scale, and moving
        // the box up by Top * (1 - scale) puts it back. At 0.8 that is 0.8 of Top plus 0.2 of Top.
        control.root.With(
            new Follower(
                Scale,
                scale => exhibit.Scaled(scale).RectTransform.AnchoredPosition = new(0, Top * (1 - scale))
            )
        );

        float Scale()
        {
            // From the card's upper edge to the screen's lower one it is Top plus half the root's
            // height; the part and a margin are taken off. If 900 units remain for contents 1200
            // high, the scale is 0.75; with 1500 it stays at 1. While the details are hidden it is
            // 1 as well.
            var room = Top + root.Rect.Height / 2 - part.RectTransform.Rect.Height - Space.Margin;
            return details.SceneObject.ActiveSelf
                ? MathF.Min(1, room / (CardHeight + Space.Huge + details.Rect.Height))
                : 1;
        }
    }

    /// <summary>Puts a part behind the control's card, in a rect of the card's size.</summary>
    public static void Behind(this FullscreenControlViewModel control, ISceneNode part)
    {
        // The rotator's parent is the stage, outside the turntable, so the part stays still when
        // the card is turned. A part added later goes behind earlier ones, and behind the glow.
        control.dragRotator!.Transform.Parent!.WithChildren(part);
        part.SceneObject.Transform.SetAsFirstSibling();
    }

    /// <summary>
    /// The scrim with the rotator comes last, so that it lies over the card and receives the drags.
    /// It must remain a direct child of the stage, as Behind and CardUpgrades reach the stage
    /// through its parent.
    /// </summary>
    static SceneObject Stage(FullscreenControlViewModel view, SceneObject badges, SceneObject news)
    {
        // Lies in lift with the card, so it shrinks and whirls along and covers the card while
        // opaque.
        var flash = CardTemplates.Around(CardPictures.Silhouette, Colour.White).Opacity(0);
        var lift = Box(
            view.fullCard = CardTemplates.Full.Build(),
            flash,
            view.assetViewModel = Widgets.RewardPicture.Build().Hidden()
        );
        // Nested boxes, each turned by one hand: the timelines move lift, the sway rocks the box
        // around it, and the rotator turns the outermost. On a single box they would overwrite
        // each other's angles.
        var turntable = Box(Box(lift).With(Sway()));
        view.dragRotator = new()
        {
            rotatingObject = turntable.Transform,
            autoRotate = false,
            dragRotateSpeedModifier = -240,
            dragDeceleration = 1100,
            dragMaxSpeed = 900,
            xRotLimit = 180,
            yRotLimit = 30,
        };

        // The rotator reaches across the window, since a click anywhere beside the card closes it too.
        return Box(
                Glow(Palette.Lamp.WithAlpha(0.2f), 1400),
                UpgradeEffects(view, lift, flash, badges, news),
                turntable,
                Scrim().Tint(Colour.Clear).Named("Card").With(view.dragRotator)
            )
            .Size(CardWidth, CardHeight)
            .At(Anchor.Centre, y: CardRise);
    }

    /// <summary>A slow rocking, which shows off the depth of the art.</summary>
    internal static TweenPlayer Sway() =>
        TweenPlayer.Looping(
            Animate
                .Angles.From(Vector3.Zero)
                .To(new(2, 9, 0), 1.6f, Ease.OutSine)
                .To(new(-2, -9, 0), 3.2f, Ease.InOutSine)
                .To(Vector3.Zero, 1.6f, Ease.InSine)
        );
}
