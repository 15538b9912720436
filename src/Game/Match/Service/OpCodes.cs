namespace QuillmoorGames.Velk.Game.Match;

/// <summary>The messages that a match sends to the client.</summary>
public static class MatchStateOpCodes
{
    public const long StateChange = 2;
    public const long MessageReceived = 4;
    public const long StaticStateChange = 8;
    public const long TeamDeclaration = 9;
    public const long InputResponse = 10;
    public const long StatePatch = 11;
    public const long InputAck = 12;
}

/// <summary>The messages that the client sends to a match. The numbers are unrelated to the incoming ones.</summary>
public static class InputOpCodes
{
    public const long StandardPayload = 1;
    public const long Surrender = 2;
    public const long Debug = 3;
    public const long BackupPayload = 4;
    public const long ForceDiffSend = 5;
    public const long SendMessage = 6;
    public const long MuteOpponent = 7;
    public const long PerformStake = 8;
    public const long AcknowledgeStake = 9;
    public const long RequestTime = 10;
    public const long RequestTimeRemaining = 11;
}
