namespace QuillmoorGames.Velk.Game.Utils;

/// <summary>Checks sound ids that arrive as text.</summary>
public static class WwiseUtils
{
    /// <summary>Whether a loaded bank has an event of this name, in any letter case.</summary>
    public static bool EventExists(string id) => SoundEngine.Current.Knows(new SoundEvent(id));

    /// <summary>Whether a bank of this name is loaded, in any letter case.</summary>
    public static bool BankExists(string id) =>
        SoundEngine.Current.Banks.Any(bank => bank.Name.Equals(id, StringComparison.OrdinalIgnoreCase));
}
