using QuillmoorGames.Velk.Game.Network;

namespace QuillmoorGames.Velk.Game.Decks;

/// <summary>The server did not store a deck.</summary>
public sealed class SaveDeckFailed(Exception? inner = null)
    : ClientException("save_deck_failed", "the deck failed to save", inner)
{
    /// <summary>The error to show for a failed save. One that names its own cause is kept.</summary>
    public static Exception Explain(Exception failure) =>
        failure is NoAnswerYet ? failure : new SaveDeckFailed(failure);
}

/// <summary>A deck was also changed on another device, so that the player now has both.</summary>
public sealed class DeckChangedElsewhere()
    : ClientException("deck_changed_elsewhere", "The deck was also changed on another device");
