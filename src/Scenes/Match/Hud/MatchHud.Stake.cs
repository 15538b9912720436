/*
 * Builds the stake's button and what is played when the stake changes. Stake gives its view one
 * player and four timelines for it. Three come from Raise, which takes the gem's flight from
 * Blow.Fall and adds a flip of the coin, a notice and a sound; the rollover only flips the coin
 * and sounds. The timelines share one coin, and the raises one gem with its cracks, ring and
 * sparks, so they are meant to be played one at a time.
 */
using QuillmoorGames.Velk.Game.Match.Controls;
using QuillmoorGames.Velk.Game.Playables.CameraShake;

namespace QuillmoorGames.Velk.Scenes;

public static partial class MatchHud
{
    static Template<StakeButtonViewModel> Stake =>
        new(view =>
        {
            // Picture and number share a box so that Flip turns them as one. Its transform is also
            // the place the gem leaves from and returns to.
            var coin = Box(
                Picture(Emblems.Stake).Fill(),
                view.currentStakeNumber = Title().Outlined().Fill().Counter()
            );
            // Starts empty. Raise puts its notices here, so this and the blow have to exist before
            // the first call to Raise.
            var news = Box().Dock(Anchor.Top, BarHeight, inset: NoticeInset);
            var blow = new Blow(view, coin.Transform);
            view.nextStakeNumber = Figure(size: TypeSize.Heading).Counter();
            view.nextStakeContainer = Row(Icon(Icons.ArrowRight, 26), view.nextStakeNumber).Spaced(0).Pulses().Hidden();
            // Both captions are docked at the foot, 36 and 48 high, and overlap if they are shown
            // together. The offset from the right leaves the width of one touch control and its
            // gap in a tall window, and of two beside the table.
            view.button = Box(
                    view.ftueHighlight = TutorialGlow(),
                    Row(Box(coin).Size(80), view.nextStakeContainer)
                        .Spaced(0)
                        .Align(Anchor.Centre)
                        .Dock(Anchor.Top, 96),
                    view.raiseSpent = Figure(Strings.HudStake, TypeSize.Caption)
                        .Outlined()
                        .Dock(Anchor.Bottom, 36, inset: Space.Small)
                        .SceneObject,
                    view.raiseOffer = Stack(Figure(Strings.HudRaiseStake, 32).Tint(Palette.BrassLight))
                        .On(Surfaces.Featured)
                        .Dock(Anchor.Bottom, 48)
                )
                .On(Surfaces.Secondary)
                .Size(BarHeight)
                .Stands(
                    tall: new(Anchor.TopRight, Edge + Sizes.Touch + Space.Medium, Edge),
                    beside: new(Anchor.TopRight, 2 * (Sizes.Touch + Space.Medium))
                )
                .Named("Stake")
                .KnownAs("stake")
                .Clickable()
                .Final();
            // Only the button is the root. The notices and the gem are its siblings, so hiding the
            // root does not hide them.
            view.root = view.button.SceneObject;

            // Has no timeline of its own until one of the four below is given to it.
            view.playableDirector = new TimelinePlayer();
            view.playerStakeTimeline = Raise(Strings.HudPlayerStaked, Palette.Player);
            view.opponentStakeTimeline = Raise(Strings.HudOpponentStaked, Palette.Opponent);
            view.neutralStakeTimeline = Raise(Strings.HudNeutralStake, Palette.Brass);
            view.stakeRolloverTimeline = [Flip(coin), Cue.Sound(0, Sounds.Coin)];
            return Box(view.root, news, blow.Part).With(view.playableDirector);

            Timeline Raise(LocalisedString text, Colour colour)
            {
                // Each raise has its own caption and ribbon, invisible until its timeline flashes
                // them. The captions join the gem's figure in raiseNotices, which makes four
                // entries, the figure first.
                var caption = Figure(text, 48).Outlined().Fill();
                var notice = Ribbon(colour, caption).Opacity(0);
                news.WithChildren(notice);
                view.raiseNotices.Add(caption.Localised());
                // Fall makes a new timeline at each call, so what is added here belongs to this
                // raise alone.
                var timeline = blow.Fall(colour);
                timeline.Add(Flip(coin));
                timeline.Add(Flash(notice, 2.2f));
                timeline.Add(Cue.Sound(0, Sounds.StakeRises));
                return timeline;
            }
        });

    /// <summary>
    /// Narrows the coin to nothing at 0.15 seconds, as if seen edge on, opens it to 1.4 at 0.3 and
    /// settles at 0.55. Starting from full size clears whatever an interrupted flip has left.
    /// </summary>
    static Channel Flip(ISceneNode coin) =>
        Animate
            .LocalScale.Of(coin)
            .From(Vector3.One)
            .To(new(0, 1.3f, 1), 0.15f)
            .To(new(1.4f), 0.15f)
            .To(Vector3.One, 0.25f);

    /// <summary>The stake's gem, which leaves its button for a raise, strikes the middle of the board, and returns.</summary>
    sealed class Blow
    {
        /// <summary>
        /// At home the gem is scaled by AtHome: 330 * 0.24 = 79.2, close to the 80 of the coin's
        /// box, so it seems to be the coin itself that leaves.
        /// </summary>
        const float Size = 330;
        /// <summary>
        /// The gem is over the middle 0.15 seconds earlier, swollen to 1.7, and drops to its full
        /// size by this moment, when cracks, ring, sparks, shake and sound all start. It has to
        /// stay above 0.15.
        /// </summary>
        const float Strikes = 0.5f;
        /// <summary>
        /// The cracks are gone just as the gem leaves: 0.5 + 0.4 held + 0.6 fading = 1.5.
        /// </summary>
        const float Returns = 1.5f;
        /// <summary>
        /// The way back takes 0.35 seconds, and the gem fades out in the last 0.1 of it, over the
        /// coin.
        /// </summary>
        const float IsBack = 1.85f;

        /// <summary>A part of its size on the button.</summary>
        const float AtHome = 0.24f;

        /// <summary>
        /// Painted in white and shared by every Blow, so that Fall can tint the image for whoever
        /// raises.
        /// </summary>
        static readonly Sprite Cracks = Sprite.Paint(
            720,
            720,
            canvas =>
            {
                for (var crack = 0; crack < 11; crack++)
                {
                    // Even cracks reach 356 from the centre and odd ones 248; both begin 140 out,
                    // which leaves the middle whole. With eleven, the last and the first are both
                    // long.
                    canvas.Path(
                        crack % 2 == 0
                            ? "M346 220L356 130L342 84L362 4L352 86L368 132L372 220Z"
                            : "M350 220L362 160L352 112L358 162L368 220Z",
                        Brush.Solid(Colour.White)
                    );
                    // The turns add up, which spreads one upright shape around the centre. The
                    // division needs the float: whole numbers would give 32 degrees, and 11 * 32 =
                    // 352 would leave a gap.
                    canvas.RotateDegrees(360 / 11f, 360, 360);
                }
            }
        );

        readonly AnimatedProperty<float> flight;
        readonly SceneObject gem;
        readonly Image cracks = Shape(Cracks, Colour.White).Size(2.4f * Size).At(Anchor.Centre);
        readonly Image ring = Shape(Shapes.ThickRing, Colour.White).Size(1.4f * Size).At(Anchor.Centre);
        readonly ParticleSystem sparks = Flourishes.Sparks(Palette.Tide.Lighter(0.5f));
        readonly ImpulseSource knock = new() { Duration = 0.125f, Swings = 1.5f };

        /// <param name="home">The gem's place on the button.</param>
        public Blow(StakeButtonViewModel view, Transform home)
        {
            var figure = Figure(size: 150).Outlined().Fill();
            view.raiseNotices.Add(figure.Localised().Also(text => text.Set(Strings.HudStakeFigure)));
            gem = Box(Glow(Palette.Tide.WithAlpha(0.6f), 2 * Size), Picture(Emblems.Stake).Fill(), figure)
                .Size(Size)
                .At(Anchor.Centre);
            var seat = Box(cracks.Opacity(0), ring.Opacity(0), sparks.At(Anchor.Centre).Hidden()).Size(Size).OverSeat();
            // Both ends are read whenever a share is applied, so the flight still meets its mark
            // if the layout moves meanwhile.
            flight = Animate.Value(share =>
                gem.Transform.Position = Vector3.Lerp(home.Position, seat.Transform.Position, share)
            );
            // The gem is beside the seat and not inside it, since it travels between the button
            // and the board. The knock is attached here for the shake in Fall to drive.
            Part = Box(seat, gem.Opacity(0)).With(knock);
        }

        public SceneObject Part { get; }

        /// <param name="colour">Of the player who has raised the stake.</param>
        public Timeline Fall(Colour colour) =>
            [
                Cue.Call(0, () => Cracks.Texture.Prepare().Forget()),
                Cue.Call(0, () => cracks.Colour = ring.Colour = colour.Lighter(0.4f)),
                Animate.Alpha.Of(gem).From(0).To(1, 0.1f).HoldUntil(IsBack - 0.1f).To(0, 0.1f),
                flight
                    .Of(gem)
                    .From(0)
                    .To(1, Strikes - 0.15f, Ease.InOutSine)
                    .HoldUntil(Returns)
                    .To(0, IsBack - Returns, Ease.InOutSine),
                Animate
                    .Scale.Of(gem)
                    .From(AtHome)
                    .To(1.7f, Strikes - 0.15f, Ease.OutQuad)
                    .To(1, 0.15f, Ease.InCubic)
                    .HoldUntil(Returns)
                    .To(AtHome, IsBack - Returns, Ease.InOutSine),
                Animate.Alpha.Of(cracks).From(0).SetAt(Strikes, 0.9f).HoldUntil(Strikes + 0.4f).To(0, 0.6f),
                Animate.Alpha.Of(ring).From(0).SetAt(Strikes, 1).To(0, 0.35f),
                Animate.Scale.Of(ring).From(0.7f).HoldUntil(Strikes).To(2.2f, 0.35f, Ease.OutCubic),
                Cue.Show(sparks, Strikes, Strikes + 1.3),
                Cue.Sound(Strikes, Sounds.StakeStrikes),
                new CameraShakeTrack { Binding = knock }.With(
                    new CameraShakeClip
                    {
                        Start = Strikes,
                        Duration = 0.05f,
                        velocity = new(0, 0.36f, 0),
                    }
                ),
            ];
    }
}
