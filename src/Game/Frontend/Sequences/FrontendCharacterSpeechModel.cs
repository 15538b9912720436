using Games.Quillmoor.Mappings;
using QuillmoorGames.Velk.Game.DialogueSystem;

namespace QuillmoorGames.Velk.Game.Frontend.Sequences;

/// <summary>A line in a cut-scene, and who says it.</summary>
public sealed class FrontendCharacterSpeechModel(DialogueLine? line = null)
{
    /// <summary>The key of the line in the server's strings.</summary>
    public string? SpeechLocString { get; init; } = line?.ContentLocString;
    public bool RightSideSpeaker { get; init; }
    public string? SpeakerId { get; init; } = line?.SpeakerId;
}

/// <summary>How a speaker looks.</summary>
public sealed record CharacterSpeakerEntry(Sprite? Image);

/// <summary>The portrait of each speaker id.</summary>
public sealed class CharacterSpeakerMapping : BaseMapping<string, CharacterSpeakerEntry>;
