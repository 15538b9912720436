namespace QuillmoorGames.Velk.Game.Match.State;

public static partial class GameStateUtils
{
    static readonly Dictionary<char, Vector2Int> BoardPositions = new()
    {
        ['L'] = new(-1, 0),
        ['R'] = new(1, 0),
        ['F'] = new(0, 1),
        ['B'] = new(0, -1),
    };

    /// <summary>Walks the steps of a code such as "FR". "Self" holds no step letter, so it stays at the origin.</summary>
    public static Vector2Int PositionCodeToVector2Int(string positionCode, Vector2Int origin = default) =>
        positionCode.Aggregate(origin, (position, letter) => position + BoardPositions.GetValueOrDefault(letter));

    public static int GetCurrentBloodGain(this GameState state) =>
        state.RoundNumber < 0 ? 0 : ForRound(state.GameTemplate.BloodGainValues, state.RoundNumber);

    public static int GetPotentialScoreThisRound(this GameState state, int teamIndex) =>
        state.Teams[teamIndex].TotalScore + state.RoundScore;

    public static int GetRoundsRemainingNumber(this GameState state) =>
        Math.Max(0, state.GameTemplate.MaxRound - state.RoundNumber - 1);

    public static bool TriggerIsPredictable(CardTrigger trigger) =>
        trigger is CardTrigger.WhileInPlay or CardTrigger.Reveal;

    public static bool IsSlotSupporting(string slotId, int team, GameState state) =>
        GetSupportableSlots(slotId, team, state).Length > 0;

    /// <summary>Whether the team's card in the target slot meets no enemy, the source slot aside.</summary>
    public static bool IsSoloConnectedToOpponent(
        this GameState state,
        int team,
        string sourceSlotId,
        string targetSlotId
    ) =>
        state.Teams[team].CardIn(targetSlotId) is not null
        && !state
            .LinesFrom(targetSlotId, team)
            .Any(other => other != sourceSlotId && state.Teams[1 - team].Claims(other));
}
