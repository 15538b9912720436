/*
 * Shows emote bubbles for both players and runs the panel from which the player sends emotes or
 * mutes the rival. Every change of the bubbles goes through DisplayEmotes, which replaces both at
 * once, and every change of the panel through UpdateInteractionPanel, which rebuilds its whole
 * model. The mute flag is read from the match service each time, so a toggle must be followed by a
 * redraw of both.
 */
using QuillmoorGames.Velk.Game.Data.Mappings;
using QuillmoorGames.Velk.Game.Match.Emotes;
using QuillmoorGames.Velk.Game.Match.State;

namespace QuillmoorGames.Velk.Game.Loaders;

// The emote bubbles, and the panel that opens from either player's plate.
public sealed partial class MatchLocationLoader
{
    static readonly List<Emote> VisualEmotes =
    [
        Emote.VisualHappy,
        Emote.VisualAngry,
        Emote.VisualSad,
        Emote.VisualOops,
        Emote.VisualHeart,
    ];
    static readonly List<Emote> VerbalEmotes =
    [
        Emote.GoodGame,
        Emote.NicePlay,
        Emote.Quillmoor,
        Emote.Wow,
        Emote.NotGood,
        Emote.Hello,
    ];

    /// <summary>
    /// Remembers whose panel is open, so that a rebuild after muting stays on the same side.
    /// </summary>
    bool shouldDisplayOpponentInteractions;

    bool IsMuted => matchService.OpponentMuted.Current();

    /// <summary>
    /// The player's emote is left null, so a new one from the rival also clears the player's own
    /// bubble; OnEmotePressed does the reverse.
    /// </summary>
    void OnOpponentEmote(Emote? emote) => DisplayEmotes(new(OpponentEmote: emote));

    void OnEmotePressed(Emote emote)
    {
        DisplayEmotes(new(CurrentEmote: emote));
        // The bubble is already up by now and does not wait for the server. Round 0 is sent if no
        // state has arrived yet.
        matchService.SendEmote(emote, gameState?.RoundNumber ?? 0).Forget();
        HideInteractionPanel();
    }

    void ToggleMute(GameState state)
    {
        // Toggled first, because the two calls below read the flag: the empty details clear both
        // bubbles, and the panel is rebuilt with the new mute state.
        matchService.ToggleMuteOpponent();
        DisplayEmotes(new());
        UpdateInteractionPanel(state);
    }

    void DisplayEmotes(EmoteDetails details)
    {
        // The rival's emote is dropped when muted or in a lesson, while the player's own is shown
        // regardless.
        var model = new DisplayEmotesModel
        {
            PlayerEmote = Bubble(details.CurrentEmote),
            OpponentEmote = IsMuted || isFtue ? null : Bubble(details.OpponentEmote),
        };
        emotes?.TransitionToModel(model).Forget();

        static EmotesModel? Bubble(Emote? emote) => emote is { } key ? new() { EmoteKey = key } : null;
    }

    void DisplayInteractionsPanel(bool isOpponent, GameState state)
    {
        // Set before the update, which reads it to choose the side, and the panel is activated
        // only once its model is in place.
        shouldDisplayOpponentInteractions = isOpponent;
        UpdateInteractionPanel(state);
        playerInteractions?.SetActive(true);
    }

    void HideInteractionPanel() => playerInteractions?.SetActive(false);

    /// <summary>
    /// Both sides are filled whichever is shown. The mute callback keeps the state passed in here,
    /// so a rebuild after muting counts the piles of that same state.
    /// </summary>
    void UpdateInteractionPanel(GameState state) =>
        playerInteractions?.Model = new()
        {
            IsOpponentPanel = shouldDisplayOpponentInteractions,
            ShowInteractionPanel = true,
            PlayerInteractionModel = new()
            {
                VisualEmotesContainerModel = new(VisualEmotes, OnEmotePressed),
                EmotesContainerModel = new(VerbalEmotes, OnEmotePressed),
                PlayerMatchDetailsModel = PilesOf(state.Teams[playerIndex]),
                OnDismissPressed = HideInteractionPanel,
            },
            OpponentInteractionModel = new()
            {
                IsMuted = IsMuted,
                PlayerMatchDetailsModel = PilesOf(state.Teams[opponentIndex]),
                OnMutePressed = () => ToggleMute(state),
                OnDismissPressed = HideInteractionPanel,
            },
        };

    static PlayerMatchDetailsModel PilesOf(TeamState team) =>
        new()
        {
            DeckCardCount = team.Deck.Count,
            HandCardCount = team.Hand.Count,
            MurderedCardCount = team.DeadPile.Count,
            DefeatCardCount = team.DiscardPile.Count,
        };

    /// <summary>What the two bubbles show.</summary>
    readonly record struct EmoteDetails(Emote? OpponentEmote = null, Emote? CurrentEmote = null);
}
