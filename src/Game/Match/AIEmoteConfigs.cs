using QuillmoorGames.Velk.Game.Data.Mappings;

namespace QuillmoorGames.Velk.Game.Match;

/// <summary>How the computer opponent answers the player's emotes. Earlier rules come first.</summary>
public sealed record AIEmoteConfigs(params IReadOnlyList<AIEmoteConfig> AIEmoteConfig)
{
    public AIEmoteResponse? ResponseTo(Emote emote) =>
        AIEmoteConfig.FirstOrDefault(rule => rule.Trigger.IsTriggered(emote))?.Response;
}

/// <summary>One rule for answering emotes.</summary>
public sealed record AIEmoteConfig(AIEmoteTrigger Trigger, AIEmoteResponse Response);

/// <summary>What can prompt the computer opponent to emote.</summary>
public enum TriggerType
{
    EmoteSent,
}

/// <summary>The emotes of the player that a rule answers.</summary>
public sealed record AIEmoteTrigger(Emote[] Emotes, TriggerType Type = TriggerType.EmoteSent)
{
    public bool IsTriggered(Emote emote) => Type == TriggerType.EmoteSent && Emotes.Contains(emote);
}

/// <summary>The possible answers, how likely it is that one is given, and after how many seconds.</summary>
public sealed record AIEmoteResponse(Emote[] EmoteOptions, float Chance, float DelayMin, float DelayMax)
{
    public async Task HandleResponse(Action<Emote> respond)
    {
        if (EmoteOptions.Length == 0 || Random.Shared.NextSingle() > Chance)
            return;

        await Wait.Seconds(Maths.Lerp(DelayMin, DelayMax, Random.Shared.NextSingle()));
        respond(EmoteOptions[Random.Shared.Next(EmoteOptions.Length)]);
    }
}
