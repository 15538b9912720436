using QuillmoorGames.Velk.Game.Frontend.Sequences;

namespace QuillmoorGames.Velk.Game.Playables.CharacterSpeech;

/// <summary>A track of <see cref="FrontendCharacterSpeechClip"/>s, bound to a cut-scene's speech bubble.</summary>
public sealed class FrontendCharacterSpeechTrack : Track;

/// <summary>Has the bubble say a line, once.</summary>
public sealed class FrontendCharacterSpeechClip(FrontendCharacterSpeechModel line) : TimelineClip
{
    public override ClipBehaviour CreateBehaviour(TimelinePlayer player) =>
        new FrontendCharacterSpeechPlayableBehaviour(line);
}

sealed class FrontendCharacterSpeechPlayableBehaviour(FrontendCharacterSpeechModel line)
    : OneShotBehaviour<FrontendCharacterSpeechViewModel>
{
    protected override void Act(FrontendCharacterSpeechViewModel bubble) => bubble.TransitionToModel(line).Forget();
}
