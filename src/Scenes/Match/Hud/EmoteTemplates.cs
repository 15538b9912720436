/*
 * Builds the table that gives each emote its look, its sound and its movement. Said makes the
 * phrases and Shown the masks; both hand a button face, a bubble and a sound to Styles, which
 * fills the view's two style roots and its timeline. The emote buttons and the stages over the
 * plates in MatchHud both take this table as their emotesMapping.
 */
using QuillmoorGames.Velk.Game.Data.Mappings;
using QuillmoorGames.Velk.Game.Match.Emotes;

namespace QuillmoorGames.Velk.Scenes;

/// <summary>The emotes: seven phrases and five masks.</summary>
static class EmoteTemplates
{
    public static EmoteToEmoteDefinitionMapping All =>
        new()
        {
            FallbackData = Shown(PaperMasks.Happy, Sounds.Laugh),
            [Emote.GoodGame] = Said(() => Strings.EmoteGoodGame),
            [Emote.Quillmoor] = Said(() => Strings.EmoteToast),
            [Emote.Wow] = Said(() => Strings.EmoteWow),
            [Emote.ComeOn] = Said(() => Strings.EmoteComeOn),
            [Emote.Hello] = Said(() => Strings.EmoteHello),
            [Emote.NicePlay] = Said(() => Strings.EmoteNicePlay),
            [Emote.NotGood] = Said(() => Strings.EmoteNotGood),
            [Emote.VisualHappy] = Shown(PaperMasks.Happy, Sounds.Laugh),
            [Emote.VisualSad] = Shown(PaperMasks.Sad, Sounds.Sigh),
            [Emote.VisualAngry] = Shown(PaperMasks.Angry, Sounds.Growl),
            [Emote.VisualOops] = Shown(PaperMasks.Oops, Sounds.Gasp),
            [Emote.VisualHeart] = Shown(PaperMasks.Heart, Sounds.Croon),
        };

    /// <summary>
    /// The phrase comes as a function because it is asked for twice in each build: once for the
    /// small text on the button, once for the large text in the bubble.
    /// </summary>
    static Template<BaseEmote> Said(Func<LocalisedString> phrase) =>
        new(view =>
            Styles(
                view,
                Figure(phrase(), TypeSize.Body),
                Box(Figure(phrase(), 52)).On(Surfaces.Frame).Fill(new Padding(0, Space.Small)),
                Sounds.Remark
            )
        );

    static Template<BaseEmote> Shown(Sprite picture, SoundEvent voice) =>
        new(view =>
            Styles(
                view,
                Icon(picture, 78).At(Anchor.Centre, y: 3),
                // Held before the face on the plate.
                Box(Picture(picture)).Size(168).At(Anchor.Left, -Space.Medium + Space.Tiny),
                voice
            )
        );

    static SceneObject Styles(BaseEmote view, ISceneNode button, SceneObject bubble, SoundEvent voice)
    {
        (view.buttonStyleRoot, view.emoteStyleRoot) = (button.SceneObject, bubble.Ghost());
        // The tilt lasts 0.3 + 0.25 + 0.25 = 0.8 seconds, so the bubble hangs straight again well
        // before its 1.8 second hold ends and it shrinks away.
        view.director = new TimelinePlayer([
            Animate.Scale.Of(bubble).From(0).To(1, Pace.Normal, Ease.OutBack).Hold(1.8f).To(0, Pace.Quick, Ease.InQuad),
            Animate.Spin.Of(bubble).From(12).To(-6, 0.3f).To(3, 0.25f).To(0, 0.25f),
            Cue.Sound(0, voice),
        ]);
        return Box(button, bubble).With(view.director);
    }
}
