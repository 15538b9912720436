using QuillmoorGames.Velk.Game.Audio;
using QuillmoorGames.Velk.Game.LiveAssets;
using QuillmoorGames.Velk.Game.Match.State;
using QuillmoorGames.Velk.Game.Match.VFX.Animations.Markers;
using QuillmoorGames.Velk.Game.UI.Controls;

namespace QuillmoorGames.Velk.Scenes;

public static partial class Reveals
{
    static readonly Material Additive = new() { Blend = BlendMode.Additive };

    /// <summary>
    /// What tells of a rare card before it turns over: light in its colour gathers in it from all over the window, breaks out
    /// as it shows its face, and stays with it. Each rarity waits for half as long as the next, in less light, and an encore
    /// tops the card before it. Behind a legendary card, the seat of its clan opens, and its name is called out.
    /// </summary>
    /// <param name="card">Lies face down, and is free to move.</param>
    /// <param name="rim">Lights the card's edge.</param>
    /// <param name="clanLight">Shines over these lights.</param>
    static SceneObject Herald(GachaCardRewardViewModel view, SceneObject card, Image rim, SceneObject clanLight)
    {
        var wash = Shape(Shapes.Glow, Colour.White)
            .At(Anchor.Centre)
            .ByRoom((light, room) => light.Size(2 * (Sizes.ScreenWidth + 2 * room), 2 * Sizes.ScreenHeight))
            .Opacity(0);
        var (halo, rays) = (Glow(Colour.White, 1700), Sunburst(Colour.White, 1700));
        var shine = Box(Glory(halo, rays)).Opacity(0);
        var wave = CardTemplates.Around(CardPictures.Outline, Colour.White).Opacity(0);
        var (gathering, sparks) = (Flourishes.Gathering(), Flourishes.Sparks(Colour.White, count: 72));
        wash.Material = halo.Material = Additive;

        var (place, name) = (Picture().Downloaded(), CutFrom(Metal.Gold, default, 200).Outlined().FromServer());
        var (seat, title) = (Seat(place), Proclamation(name));

        // A place that has not come by the time that the card shows its face stays away.
        var isLate = false;
        place.Loading.Subscribe(loading => isLate = loading);

        var stage = Box(wash, shine, gathering.Hidden(), wave, sparks.Hidden());
        view.herald = card =>
            card.GachaCard?.CardModel?.Rarity is > CardRarity.Common and var rarity
                ? Announce(card.GachaCard.CardModel, rarity, card.Encore)
                : null;
        view.heraldTimeline = stage.As(new TimelinePlayer { WrapMode = WrapMode.Hold });
        return Box(seat, CardPlace(stage), clanLight, title);

        Timeline Announce(FullCardModel model, CardRarity rarity, int encore)
        {
            var (wait, more) = (MathF.Pow(2, rarity - CardRarity.Legendary), 0.35f * encore);
            var (strength, size, shown) = (0.4f + 0.6f * wait, 0.7f + 0.3f * wait + more, wait + FlipTime);

            // A higher sound is a shorter one, and it is to last until the card shows its face.
            var late = (1 - MathF.Pow(2, -encore / 6f)) * (shown - 0.1f);

            var glory = rarity == CardRarity.Legendary ? 1 : 0;
            var tune = glory > 0 ? Sounds.ClanTunes.GetDataForId(model.Clan) : null;
            if (glory > 0)
            {
                place.SetAsset($"{ClanLook.Of(model.Clan).Seat}/view", AssetType.Background);
                name.SetKey(model.Name, prelocalised: true);
            }
            return
            [
                Cue.Call(0, () => Tint(Palette.Of(rarity), more, size)),
                Cue.Call(shown - 0.1, () => seat.SetActive(!isLate)),
                Cue.Call(late, () => Sounds.PackHeralds.GetDataForId(rarity)?.PostRaised(encore, stage)),
                Enumerable.Range(0, encore).Select(call => Cue.Sound(shown + 0.2 * call, Sounds.PackEncore)),
                Cue.Call(shown + 1, () => tune?.PostRaised(encore, stage)),
                Animate
                    .Alpha.Of(wash)
                    .From(0)
                    .To((0.6f + more / 2) * strength, wait)
                    .HoldUntil(shown - 0.1f)
                    .To(strength, 0.1f)
                    .To((0.2f + more) * strength, 0.7f, Ease.OutQuad),
                Animate
                    .Alpha.Of(shine)
                    .From(0)
                    .To(0.6f * strength, wait)
                    .HoldUntil(shown - 0.1f)
                    .To(1, 0.1f)
                    .To(0.6f, 1),
                Animate
                    .Scale.Of(shine)
                    .From(0.3f)
                    .To(0.8f * size, shown - 0.1f, Ease.InQuad)
                    .To(1.1f * size, 0.2f)
                    .To(size, 0.6f),
                Animate.Alpha.Of(rim).From(0).To(1, wait, Ease.InQuad).HoldUntil(shown).To(0, 0.2f),
                Animate.Scale.Of(card).From(1).To(1 + 0.12f * wait, wait, Ease.InOutSine).To(1, FlipTime),
                Tremble(card, wait),
                Animate.Alpha.Of(wave).From(0).SetAt(shown, strength).To(0, 0.5f),
                Animate.Scale.Of(wave).From(0.9f).HoldUntil(shown).To(1.6f, 0.5f, Ease.OutCubic),
                Animate.Alpha.Of(seat).From(0).HoldUntil(shown - 0.1f).To(glory, 0.3f),
                Animate.Scale.Of(seat).From(1.2f).HoldUntil(shown - 0.1f).To(1, 1.2f, Ease.OutCubic),
                Animate.Alpha.Of(title).From(0).HoldUntil(shown).To(glory, Pace.Quick),
                Animate.Scale.Of(name).From(1.7f).HoldUntil(shown).To(1, 0.4f, Ease.OutCubic),
                Cue.Show(gathering, 0, shown),
                Cue.Show(sparks, shown, shown + 1.4),
                new FinishBlockingMarker { Time = wait },
            ];
        }

        void Tint(Colour colour, float more, float size)
        {
            halo.Colour = rays.Colour = colour;
            wash.Colour = Colour.Lerp(colour * colour, colour, more);
            sparks.Scaled(size);
            rim.Colour = wave.Colour = gathering.StartColour = sparks.StartColour = colour.Lighter(0.4f);
        }
    }

    /// <summary>A place's picture, whose landmark is in its middle. In a wide window, that stands beside the card.</summary>
    static SceneObject Seat(ISceneNode place) =>
        AcrossWindow(
                Cover(
                    Box(place)
                        .ByRoom((view, room) => view.RectTransform.Pivot = new(MathF.Max(0, 0.5f - room / 2400), 0.5f)),
                    widthOverHeight: 22 / 9f
                ),
                Shape(Shapes.FadeUp, Palette.Deep.WithAlpha(0.8f)).Dock(Anchor.Bottom, 600)
            )
            .Opacity(0);

    /// <summary>A name above the card, as large as there is room beside the skip button, or else below it.</summary>
    static SceneObject Proclamation(ISceneNode name) =>
        AcrossWindow(
                Shape(Shapes.FadeDown, Palette.Deep.WithAlpha(0.8f)).Dock(Anchor.Top, 480),
                name.ByRoom(
                        (name, room) =>
                            name.Size(
                                MathF.Max(Sizes.ContentWidth, Sizes.ScreenWidth / 2 + 2 * room),
                                room > Sizes.ScreenWidth / 4 ? 160 : 100
                            )
                    )
                    .At(Anchor.Centre, y: Rise + FullscreenCards.CardHeight / 2 + 128)
            )
            .Opacity(0);

    static Channel Tremble(SceneObject card, float seconds)
    {
        const float swing = 0.05f;
        var angles = Animate.Angles.Of(card).From(Vector3.Zero);
        var degrees = 1.5f;
        for (var time = swing; time < seconds; time += swing)
            angles = angles.To(new(0, 0, (degrees *= -1) * time), swing);
        return angles.To(Vector3.Zero, swing);
    }
}
