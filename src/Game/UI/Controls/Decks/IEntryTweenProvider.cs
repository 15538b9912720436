namespace QuillmoorGames.Velk.Game.UI.Controls;

/// <summary>A child of a list that has an entrance of its own.</summary>
public interface IEntryTweenProvider
{
    /// <summary>Takes the pose in which the entrance begins.</summary>
    void EvaluateSequenceStart();

    /// <summary>The entrance, if there is one, and how long the next child must wait.</summary>
    Tween? GenerateSequence(out float nonBlockingDuration);
}
