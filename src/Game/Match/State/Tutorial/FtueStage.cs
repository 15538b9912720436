using Newtonsoft.Json;

namespace QuillmoorGames.Velk.Game.Match.State;

/// <summary>One stage of a tutorial match: what the player must do next, and what the screen shows meanwhile.</summary>
public sealed class FtueStage : StateRecord<FtueStage>
{
    [JsonProperty("id")]
    public string StageId { get; set; } = "";
    public bool LocationInspection { get; set; }
    public bool ForceCardPlacement { get; set; }
    public bool ForceCardInspection { get; set; }
    public bool CompleteOnInspection { get; set; }

    /// <summary>Only during such a stage can a tutorial turn be ended.</summary>
    public bool ForceEndTurn { get; set; }
    public bool ForceStake { get; set; }
    public CharacterRef? ForcedCard { get; set; }

    /// <summary>Cards to inspect besides <see cref="ForcedCard"/>.</summary>
    public List<CharacterRef> ForcedCards { get; set; } = [];

    [JsonProperty("force_position")]
    public List<string> ForcedPositions { get; set; } = [];
    public bool ExpandSlotHitbox { get; set; }
    public List<FtueHighlight> Highlights { get; set; } = [];
    public string? TrackingId { get; set; }

    [JsonProperty("popup")]
    public Ftue.FtuePopup? FtuePopup { get; set; }
    public bool HidePopupWhileInteracting { get; set; }
    public string? InvalidInputMessageLocId { get; set; }

    /// <summary>The popup shows while a card is open full-screen, and only then.</summary>
    public bool ShownInFullscreen { get; set; }
    public FtueBlockScore? BlockDuringScoring { get; set; }
    public float DelaySeconds { get; set; }
    public float DelayPromptSeconds { get; set; }

    [JsonProperty("delay_blood_animation")]
    public float DelayBlood { get; set; }
    public FtueHideUI? HideUI { get; set; }
    public bool DismissSpeechOnCompletion { get; set; }
    public FtueSpeech? FtueSpeech { get; set; }

    /// <summary>A timeline to play, once per account.</summary>
    public string? SequenceId { get; set; }
    public FtueDarkenScreen? DarkenScreen { get; set; }
    public bool CompleteMatchGoal { get; set; }
    public float TimeScale { get; set; }

    protected override void Detach()
    {
        ForcedCards = ForcedCards.CloneEach();
        ForcedPositions = [.. ForcedPositions];
        Highlights = Highlights.CloneEach();
        FtuePopup = FtuePopup?.Clone();
        BlockDuringScoring = BlockDuringScoring?.Clone();
        HideUI = HideUI?.Clone();
        FtueSpeech = FtueSpeech?.Clone();
        DarkenScreen = DarkenScreen?.Clone();
    }
}

/// <summary>Something that a tutorial stage lights up; each control knows its own <see cref="Type"/>.</summary>
public sealed class FtueHighlight : StateRecord<FtueHighlight>
{
    public string? Type { get; set; }
    public CharacterRef? Character { get; set; }

    [JsonProperty("slot")]
    public string? SlotId { get; set; }

    [JsonProperty("team")]
    public int TeamId { get; set; }
    public List<string>? IgnoredSlots { get; set; }
    public float DelaySeconds { get; set; }
    public bool OnlyIfPlayable { get; set; }

    protected override void Detach()
    {
        Character = Character?.Clone();
        IgnoredSlots = IgnoredSlots?.ToList();
    }
}

/// <summary>Parts of the interface to hide or show; a part without a value stays as it is.</summary>
public sealed class FtueHideUI : StateRecord<FtueHideUI>
{
    public bool? HideBlood { get; set; }
    public bool? HideRound { get; set; }
    public bool? HideEndTurn { get; set; }
    public bool CompletesStage { get; set; }
    public float DelaySeconds { get; set; }
}

/// <summary>Holds back a team's scoring while a stage is open.</summary>
public sealed class FtueBlockScore : StateRecord<FtueBlockScore>
{
    public int Team { get; set; }
}

/// <summary>A line that a character speaks.</summary>
public sealed class FtueSpeech : StateRecord<FtueSpeech>
{
    public string? SpeakerId { get; set; }
    public string? ContentLocString { get; set; }
    public float CustomDisplayDuration { get; set; }
    public bool AutoDismiss { get; set; }

    /// <summary>Seconds for which the line holds the match screen.</summary>
    public float BlockingTime { get; set; }
    public bool IsSkippable { get; set; }
    public SpeechAudio? SpeechAudio { get; set; }

    protected override void Detach() => SpeechAudio = SpeechAudio?.Clone();
}

/// <summary>The selectors of a voice line.</summary>
public sealed class SpeechAudio : StateRecord<SpeechAudio>
{
    public string? Character { get; set; }
    public string? Gender { get; set; }
    public string? Emotion { get; set; }
    public string? Emote { get; set; }
    public string? Line { get; set; }
}
