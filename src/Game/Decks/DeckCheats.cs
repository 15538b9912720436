/*
 * Draws a text box for a deck code and offers the decoded card ids for copying. The text and its
 * decoded deck live in static fields between drawing passes, and decoding runs only when the text
 * changes.
 */
using Newtonsoft.Json;
using QuillmoorGames.Velk.Game.Utils;

namespace QuillmoorGames.Velk.Game.Decks;

/// <summary>The developer panel that turns a deck code into a JSON list of card ids.</summary>
static class DeckCheats
{
    static string code = "";
    static Deck? deck;

    [CheatGUI("Decks")]
    static void CheatGUI()
    {
        using (Gui.Row())
        {
            Gui.Label("Code");
            if (Gui.TextArea(code) is var typed && typed != code)
                (code, deck) = (typed, Decode(typed));
        }

        // JsonConvert.ToString quotes and escapes each id, so ids A and B are copied as ["A",
        // "B"].
        if (deck is null)
            Gui.Label("Invalid Deck Code");
        else if (Gui.Button("Copy Json Array"))
            $"[{string.Join(", ", deck.Cards.Select(card => JsonConvert.ToString(card.Id)))}]".CopyToClipboard();
    }

    /// <summary>
    /// Null stands for text that cannot be decoded, which is normal while someone is typing. The
    /// game mode given here doesn't affect the copied ids.
    /// </summary>
    static Deck? Decode(string text)
    {
        try
        {
            return Deck.FromCode(text, GameMode.Ranked);
        }
        catch (Exception)
        {
            return null;
        }
    }
}
