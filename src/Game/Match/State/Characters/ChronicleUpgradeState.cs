using Newtonsoft.Json.Linq;

namespace QuillmoorGames.Velk.Game.Match.State;

/// <summary>The chronicle upgrades that a card owns and uses; an upgrade counts when its id is a key.</summary>
public sealed class ChronicleUpgradeState : StateRecord<ChronicleUpgradeState>
{
    public Dictionary<string, JToken?> OwnedUpgrades { get; set; } = [];
    public Dictionary<string, JToken?> SelectedUpgrades { get; set; } = [];

    protected override void Detach()
    {
        OwnedUpgrades = new(OwnedUpgrades);
        SelectedUpgrades = new(SelectedUpgrades);
    }
}
