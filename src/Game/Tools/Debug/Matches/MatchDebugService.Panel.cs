/*
 * Draws the cheat panel for the match in progress and turns its buttons into commands. CheatGUI
 * checks the session, the match and the last error, in that order, and then hands one snapshot of
 * the state to RenderMatch, which calls the other Render methods. Nothing here changes the game
 * state: a button sends a command, and the panel shows its effect once a later state arrives. A
 * failed command comes back through LogError, whose message replaces the match controls until it
 * is dismissed.
 */
using QuillmoorGames.Velk.Game.Localisation.Server;
using QuillmoorGames.Velk.Game.Match.State;
using QuillmoorGames.Velk.Game.Network;

namespace QuillmoorGames.Velk.Game.Debug;

public sealed partial class MatchDebugService
{
    const float SectionGap = 10;

    /// <summary>
    /// The unfolded pile, or null. One value serves the five piles, so opening one folds the last,
    /// and the choice survives a change of team.
    /// </summary>
    CardLocation? curOpenMenu;
    /// <summary>
    /// An index into the state's teams. It is not reset when a match ends, so RenderMatch checks
    /// its range.
    /// </summary>
    int? curTeamId;
    string errorMessage = "";

    [CheatGUI("Match Debug")]
    static void CheatGUI(
        MatchDebugService matchDebugService,
        INakamaConnection nakamaConnection,
        IServerLocalisationService serverLocalisationService
    )
    {
        // The pattern below reads gameState once, so a whole draw works on the same state even if
        // a newer one arrives meanwhile. inMatch is tested too, because the two fields follow
        // separate streams.
        if (nakamaConnection.GetSession() is null)
            Gui.Label("Not logged in!");
        else if (matchDebugService is not { inMatch: true, gameState: { } state })
            Gui.Label("Not in a match!");
        else if (matchDebugService.errorMessage != "")
            matchDebugService.RenderError();
        else
            matchDebugService.RenderMatch(state, serverLocalisationService);
    }

    static void RenderSwitch(ReactiveProperty<bool> shown, string what)
    {
        if (Gui.Button($"{(shown.Value ? "Hide" : "Show")} {what}"))
            shown.Value = !shown.Value;
    }

    /// <summary>
    /// Returns the value after this draw, which the caller has to store or compare, or the click is
    /// lost.
    /// </summary>
    static bool OnOff(bool value) => Gui.Toggle(value, value ? "On" : "Off");

    void LogError(Exception exception)
    {
        GameLogger.Exception(exception);
        errorMessage = exception.Message;
    }

    /// <summary>
    /// The command is not awaited, since drawing cannot wait for the network. Its failure reaches
    /// LogError later and shows at the next draw.
    /// </summary>
    void CommandButton(string caption, Func<Task> command)
    {
        if (Gui.Button(caption))
            command().Forget(LogError);
    }

    void RenderError()
    {
        Gui.Label(errorMessage, Colour.Red);
        if (Gui.Button("OK"))
            errorMessage = "";
    }

    void RenderMatch(GameState state, IServerLocalisationService texts)
    {
        RenderSwitch(showUI, "UI");
        RenderSwitch(showHands, "Hands");
        RenderSwitch(showNumbers, "Numbers");
        using (Gui.Row())
        {
            Gui.Label("Ignore Side Effects: ");
            // Sends nothing by itself. TeamCommand reads the field when it builds a command, so
            // the switch applies to those sent afterwards.
            ignoreSideEffects = OnOff(ignoreSideEffects);
        }

        RenderComputer(state);
        CommandButton("Switch Sides", SwitchSides);
        Gui.Space(SectionGap);
        RenderTeamSelector(state);
        // An index kept from a match with more teams is skipped: 2 draws nothing when there are
        // two teams.
        if (curTeamId is { } team && team < state.Teams.Count)
            RenderTeam(state, team, texts);
    }

    void RenderComputer(GameState state)
    {
        using var row = Gui.Row();
        Gui.Label("CPU: ");
        // The toggle shows the opposite of DisableCpu, so its result equals DisableCpu only after
        // a click. With DisableCpu false it shows On; a click returns false, which matches, and
        // SetCPU(false) is sent. Untouched, it returns true and nothing goes out.
        if (!state.Teams.Any(team => team.IsComputer))
            Gui.Label("No CPUs available");
        else if (OnOff(!state.DisableCpu) == state.DisableCpu)
            SetCPU(state.DisableCpu).Forget(LogError);
    }

    void RenderTeamSelector(GameState state)
    {
        using var row = Gui.Row();
        if (curTeamId is { } selected)
        {
            Gui.Label(NameOf(selected));
            if (Gui.Button("X"))
                curTeamId = null;
            return;
        }

        for (var team = 0; team < state.Teams.Count; team++)
        {
            if (Gui.Button(NameOf(team)))
                curTeamId = team;
        }

        // Falls back to the index when the static state or the player's name is missing.
        string NameOf(int team) => state.StaticGameState?.PlayerNames.GetValueOrDefault(team) ?? $"{team}";
    }

    void RenderTeam(GameState state, int teamId, IServerLocalisationService texts)
    {
        // Relies on the caller's range check.
        var team = state.Teams[teamId];
        CommandButton("Set as Winner", () => SetWinner(teamId));
        using (Gui.Row())
        {
            CommandButton("-", () => IncreaseBlood(teamId, -1));
            Gui.Label($"Blood: {team.Blood}");
            CommandButton("+", () => IncreaseBlood(teamId, 1));
        }

        // Empty slots hold a negative value and must go before NameOf looks the card up. The query
        // is lazy, so a folded pile costs no lookups.
        var active = team
            .ActiveCards.Where(slot => slot.Value >= 0)
            .Select(slot => (slot.Value, $"{slot.Value} ({slot.Key}) - {NameOf(slot.Value)}"));
        RenderPile(
            "Hand",
            CardLocation.Hand,
            teamId,
            Listed(team.Hand),
            null,
            ("Place", PlaceCard),
            ("Discard", DiscardCard)
        );
        RenderPile(
            "Deck",
            CardLocation.Deck,
            teamId,
            Listed(team.Deck),
            null,
            ("Draw", DrawCard),
            ("Discard", DiscardCard)
        );
        RenderPile(
            "Active",
            CardLocation.Active,
            teamId,
            active,
            null,
            ("Kill", KillCard),
            ("Defeat", DefeatCard),
            ("Recall", ReturnToHand)
        );
        // These two piles have a command for the whole pile and none for single cards, so their
        // entries are plain labels.
        RenderPile("Discard", CardLocation.Discard, teamId, Listed(team.DiscardPile), ("Refresh Deck", RefreshDeck));
        RenderPile("Dead", CardLocation.Dead, teamId, Listed(team.DeadPile), ("Revive Dead", ReviveDead));

        IEnumerable<(int, string)> Listed(IEnumerable<int> pile) =>
            pile.Select(card => (card, $"{card} - {NameOf(card)}"));

        // Without templates the lookup stops before it touches team.Cards. A missing template also
        // gives "hidden".
        string? NameOf(int card) =>
            state.StaticGameState?.CharacterTemplates?.GetValueOrDefault(team.Cards[card].TemplateId) is { } template
                ? texts.GetString(template.Name)
                : "hidden";
    }

    void RenderPile(
        string caption,
        CardLocation pile,
        int teamId,
        IEnumerable<(int Id, string Label)> cards,
        (string Caption, Func<int, Task> Send)? pileCommand,
        params (string Caption, Func<int, int, Task> Send)[] cardCommands
    )
    {
        // The press is handled before the test below, so a pile unfolds or folds within the same
        // draw.
        if (Gui.Button(caption))
            curOpenMenu = curOpenMenu == pile ? null : pile;
        if (curOpenMenu != pile)
            return;

        // An empty pile gets no button for the whole pile.
        if (pileCommand is { } whole && cards.Any())
            CommandButton(whole.Caption, () => whole.Send(teamId));
        foreach (var card in cards)
        {
            using var entry = Gui.Column();
            Gui.Label(card.Label);
            using var buttons = Gui.Row();
            // Each pass has its own card and command variables, so a button sends the id of the
            // card it stands under.
            foreach (var command in cardCommands)
                CommandButton(command.Caption, () => command.Send(teamId, card.Id));
        }

        Gui.Space(SectionGap);
    }
}
