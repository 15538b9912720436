using System.Text.Json.Serialization;

namespace QuillmoorGames.Velk.LocalServer.Progression;

/// <summary>A whole replacement of one of the client's tables; the payload is JSON inside a string.</summary>
public sealed record Update(string EventType, string Payload);

/// <summary>The reply that tells a client what has changed.</summary>
public sealed record Envelope(bool Success, List<Update> Updates, object? AdditionalData = null)
{
    /// <summary>The client's tables in the order they are sent. Those in one group go together.</summary>
    static readonly (string EventType, Func<Player, object> View)[][] Groups =
    [
        [("wallet", Wallet.View)],
        [("card_inventory", CardCollection.View)],
        [("card_lore", Lore.View)],
        [("quick_upgrades", Shop.QuickUpgradesView)],
        [("user_challenge", Challenges.TasksView), ("challenge_event", Challenges.EventsView)],
        [("ftue_progress", Tutorial.View)],
        [("ranked_state", Ranked.View)],
        [("shop_content", Shop.View)],
        [("season", Seasons.View)],
        [("collection_level", CollectionLevels.View)],
        [("cosmetic", Cosmetics.View)],
        [("chronicle_progress", Chronicles.ProgressView)],
    ];

    /// <summary>The updates without those that were only sent again.</summary>
    [JsonIgnore]
    public List<Update> Changes { get; private init; } = [];

    public static Envelope Between(Player before, Player after)
    {
        List<Update> updates = [];
        List<Update> changes = [];
        foreach (var group in Groups)
        {
            List<Update> Snapshot(Player player) =>
                [.. group.Select(table => new Update(table.EventType, Json.Write(table.View(player))))];

            var current = Snapshot(after);
            var hasChanged = !current.SequenceEqual(Snapshot(before));
            if (hasChanged)
                changes.AddRange(current);
            if (hasChanged || group.Any(table => after.ResentUpdates.Contains(table.EventType)))
                updates.AddRange(current);
        }

        if (after.ResentUpdates.Contains(Seasons.TransitionUpdate) && after.Profile.SeasonTransition is { } transition)
            updates.Add(new(Seasons.TransitionUpdate, Json.Write(transition)));
        return new(Success: true, updates, after.AdditionalData) { Changes = changes };
    }
}
