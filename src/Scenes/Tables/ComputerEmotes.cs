/*
 * Sets out which emotes the computer opponent answers, with what and how often. Rules is filled
 * once through Rule, which gives every row the same delay range, 1 to 2.5.
 */
using QuillmoorGames.Velk.Game.Data.Mappings;
using QuillmoorGames.Velk.Game.Match;

namespace QuillmoorGames.Velk.Scenes.Tables;

/// <summary>The computer opponent's manners: it returns a greeting, takes praise well and is seldom provoked.</summary>
public static class ComputerEmotes
{
    /// <summary>
    /// A heard emote stands in one row only, so no two chances compete for it. A chance of 0.25
    /// means an answer about one time in four, and 1 means one every time.
    /// </summary>
    public static AIEmoteConfigs Rules { get; } =
        new(
            Rule([Emote.Hello, Emote.Quillmoor], [Emote.Hello, Emote.VisualHappy], chance: 0.9f),
            Rule([Emote.GoodGame], [Emote.GoodGame], chance: 1),
            Rule(
                [Emote.NicePlay, Emote.Wow, Emote.VisualHappy, Emote.VisualHeart],
                [Emote.VisualHappy, Emote.VisualHeart],
                chance: 0.6f
            ),
            Rule([Emote.NotGood, Emote.VisualSad, Emote.VisualOops], [Emote.Wow, Emote.VisualSad], chance: 0.4f),
            Rule([Emote.ComeOn, Emote.VisualAngry], [Emote.VisualOops], chance: 0.25f)
        );

    static AIEmoteConfig Rule(Emote[] heard, Emote[] answers, float chance) =>
        new(new AIEmoteTrigger(heard), new AIEmoteResponse(answers, chance, DelayMin: 1, DelayMax: 2.5f));
}
