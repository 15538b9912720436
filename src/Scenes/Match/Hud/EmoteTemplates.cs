using QuillmoorGames.Velk.Game.Data.Mappings;
using QuillmoorGames.Velk.Game.Match.Emotes;

namespace QuillmoorGames.Velk.Scenes;

/// <summary>The emotes: seven phrases and five faces.</summary>
static class EmoteTemplates
{
    const string OpenEyes = "M8.6 8.6V10.6M15.4 8.6V10.6";
    const string Frown = "M8.2 17Q12 13.2 15.8 17";

    static readonly Sprite Happy = Face(
        Palette.Lamp,
        "M6.8 10Q8.4 7.4 10 10M14 10Q15.6 7.4 17.2 10M7.2 14Q12 20 16.8 14"
    );
    static readonly Sprite Sad = Face(Palette.Experience, OpenEyes + Frown);
    static readonly Sprite Angry = Face(
        Palette.Bad,
        "M6.6 7.6L10.4 9.6M17.4 7.6L13.6 9.6M8.6 11V11.8M15.4 11V11.8" + Frown
    );
    static readonly Sprite Oops = Face(
        Palette.Good,
        "M7 7.8L10 9.6L7 11.4M17 7.8L14 9.6L17 11.4M7.4 16L9.7 14.8L12 16L14.3 14.8L16.6 16"
    );
    static readonly Sprite Heart = Paint(canvas =>
        canvas.Path(
            "M12 21.5C-4 11 4.5 -2.5 12 7C19.5 -2.5 28 11 12 21.5Z",
            Brush.Vertical(3, 21, Palette.Bad.Lighter(0.2f), Palette.Blood)
        )
    );

    public static EmoteToEmoteDefinitionMapping All =>
        new()
        {
            FallbackData = Shown(Happy),
            [Emote.GoodGame] = Said(() => Strings.EmoteGoodGame),
            [Emote.Quillmoor] = Said(() => Strings.EmoteToast),
            [Emote.Wow] = Said(() => Strings.EmoteWow),
            [Emote.ComeOn] = Said(() => Strings.EmoteComeOn),
            [Emote.Hello] = Said(() => Strings.EmoteHello),
            [Emote.NicePlay] = Said(() => Strings.EmoteNicePlay),
            [Emote.NotGood] = Said(() => Strings.EmoteNotGood),
            [Emote.VisualHappy] = Shown(Happy),
            [Emote.VisualSad] = Shown(Sad),
            [Emote.VisualAngry] = Shown(Angry),
            [Emote.VisualOops] = Shown(Oops),
            [Emote.VisualHeart] = Shown(Heart),
        };

    static Template<BaseEmote> Said(Func<LocalisedString> phrase) =>
        new(view =>
            Styles(
                view,
                Figure(phrase(), TypeSize.Body),
                Box(Figure(phrase(), 52).Tint(Palette.Ink))
                    .On(Shapes.Pill, Palette.Text)
                    .Fill(new Padding(0, Space.Medium))
            )
        );

    static Template<BaseEmote> Shown(Sprite picture) =>
        new(view =>
            Styles(view, Icon(picture, 78).At(Anchor.Centre, y: 3), Box(Picture(picture)).Span(0, 0, 0.56f, 1))
        );

    static SceneObject Styles(BaseEmote view, ISceneNode button, SceneObject bubble)
    {
        (view.buttonStyleRoot, view.emoteStyleRoot) = (button.SceneObject, bubble.Ghost());
        view.director = new TimelinePlayer([
            Animate.Scale.Of(bubble).From(0).To(1, Pace.Normal, Ease.OutBack).Hold(1.8f).To(0, Pace.Quick, Ease.InQuad),
            Animate.Spin.Of(bubble).From(12).To(-6, 0.3f).To(3, 0.25f).To(0, 0.25f),
            Cue.Sound(0, Sounds.PopupAppear),
        ]);
        return Box(button, bubble).With(view.director);
    }

    static Sprite Face(Colour skin, string features) =>
        Paint(canvas =>
        {
            canvas.Disc(12, 12, 11, Brush.Vertical(1, 23, skin.Lighter(0.35f), skin, skin.Darker(0.25f)));
            canvas.Path(features, Brush.Solid(Palette.Ink).Stroked(1.6f));
        });

    static Sprite Paint(Action<SkiaSharp.SKCanvas> paint) =>
        Sprite.Paint(Icons.GridSize, Icons.GridSize, paint, pixelsPerUnit: 10);
}
