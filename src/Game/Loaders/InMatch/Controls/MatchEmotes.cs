/*
 * Shows emotes as bubbles and fills the panel from which the player sends them or mutes the
 * opponent. The opponent's emotes arrive through the subscription made in Listen, the player's own
 * through the panel's buttons, and both paths end in DisplayEmotes. Attach refreshes the panel
 * with each new game model and ties the plates to it, unless a tutorial popup is up.
 */
using QuillmoorGames.Velk.Game.Data.Mappings;
using QuillmoorGames.Velk.Game.Match;
using QuillmoorGames.Velk.Game.Match.Emotes;
using QuillmoorGames.Velk.Game.Match.Screens;
using QuillmoorGames.Velk.Game.Match.State;

namespace QuillmoorGames.Velk.Game.Loaders;

/// <summary>The emote bubbles, and the panel that opens from either player's plate.</summary>
public sealed class MatchEmotes(DisplayEmotesViewModel? bubbles, PlayerInteractionsViewModel? panel, bool isLesson)
    : IMatchControl,
        IDisposable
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

    readonly SerialDisposable listening = new();

    [Inject]
    IMatchService matchService = null!;

    /// <summary>
    /// Kept between models, so a refresh while the panel is open leaves it on the same player's
    /// side.
    /// </summary>
    bool isOpponentPanel;

    bool IsMuted => matchService.OpponentMuted.Current();

    public void Attach(MatchScreenModel screen, GameModel game, FtueStage? stage)
    {
        UpdateInteractionPanel(game);
        if (stage?.FtuePopup is not null)
        {
            HidePanel();
            return;
        }

        screen.PlayerStatusModel.OnPlayerStatusPressed = () => DisplayInteractionsPanel(isOpponent: false, game);
        screen.OpponentStatusModel.OnPlayerStatusPressed = () => DisplayInteractionsPanel(isOpponent: true, game);
    }

    public void Dispose() => listening.Dispose();

    [Inject]
    void Listen()
    {
        HidePanel();
        // Moved to the main thread before the bubbles' view is touched; reassigning drops an
        // earlier subscription.
        listening.Disposable = matchService
            .LastOpponentEmote.ObserveOnMainThread()
            .Subscribe(emote => DisplayEmotes(new(OpponentEmote: emote)));
    }

    void OnEmotePressed(Emote emote)
    {
        DisplayEmotes(new(CurrentEmote: emote));
        // Before any game state exists the emote is sent with round 0.
        matchService.SendEmote(emote, matchService.GetCurrentGameState()?.RoundNumber ?? 0).Forget();
        HidePanel();
    }

    void ToggleMute(GameModel game)
    {
        // Toggled first, because the panel model built below reads IsMuted. The empty details take
        // both bubbles away.
        matchService.ToggleMuteOpponent();
        DisplayEmotes(new());
        UpdateInteractionPanel(game);
    }

    void DisplayEmotes(EmoteDetails details)
    {
        // Both bubbles are replaced together: an emote from one side clears the other's. Muting
        // and lessons hide the opponent's alone.
        var model = new DisplayEmotesModel
        {
            PlayerEmote = Bubble(details.CurrentEmote),
            OpponentEmote = IsMuted || isLesson ? null : Bubble(details.OpponentEmote),
        };
        bubbles?.TransitionToModel(model).Forget();

        static EmotesModel? Bubble(Emote? emote) => emote is { } key ? new() { EmoteKey = key } : null;
    }

    void DisplayInteractionsPanel(bool isOpponent, GameModel game)
    {
        // Set before the refresh, which reads it; the panel is filled before it is shown, so the
        // other player's side does not flash up.
        isOpponentPanel = isOpponent;
        UpdateInteractionPanel(game);
        panel?.SetActive(true);
    }

    void HidePanel() => panel?.SetActive(false);

    /// <summary>
    /// With no panel, the right-hand side is not evaluated at all.
    /// </summary>
    void UpdateInteractionPanel(GameModel game) =>
        panel?.Model = new()
        {
            IsOpponentPanel = isOpponentPanel,
            ShowInteractionPanel = true,
            PlayerInteractionModel = new()
            {
                VisualEmotesContainerModel = new(VisualEmotes, OnEmotePressed),
                EmotesContainerModel = new(VerbalEmotes, OnEmotePressed),
                PlayerMatchDetailsModel = PilesOf(game.PlayerTeam.State),
                OnDismissPressed = HidePanel,
            },
            OpponentInteractionModel = new()
            {
                IsMuted = IsMuted,
                PlayerMatchDetailsModel = PilesOf(game.OpponentTeam.State),
                OnMutePressed = () => ToggleMute(game),
                OnDismissPressed = HidePanel,
            },
        };

    /// <summary>
    /// The discard pile holds indices into team.Cards: of 5 there with 2 not defeated,
    /// DefeatCardCount is 3.
    /// </summary>
    static PlayerMatchDetailsModel PilesOf(TeamState team) =>
        new()
        {
            DeckCardCount = team.Deck.Count,
            HandCardCount = team.Hand.Count,
            MurderedCardCount = team.DeadPile.Count,

            // A card that its owner replaced lies there too.
            DefeatCardCount = team.DiscardPile.Count(card => team.Cards[card].IsDefeated),
        };

    /// <summary>What the two bubbles show.</summary>
    readonly record struct EmoteDetails(Emote? OpponentEmote = null, Emote? CurrentEmote = null);
}
