/*
 * Lists the catalogue's cosmetics by kind, marks those the player owns, and changes which one is
 * worn for each kind.
 */
namespace QuillmoorGames.Velk.LocalServer.Progression;

/// <summary>Avatars, titles and card backs.</summary>
public static class Cosmetics
{
    public static void Register(Features features)
    {
        features.Query("get_cosmetics", View);
        features.Command<Dictionary<string, string?>>("equip_cosmetics", Equip);
        features.Announced(
            "unlock_all_cosmetics",
            player => player.Profile.Cosmetics.UnionWith(Catalogue.Cosmetics.Keys)
        );
    }

    public static object View(Player player) =>
        Catalogue
            .Cosmetics.Values.GroupBy(cosmetic => cosmetic.Kind)
            .ToDictionary(
                kind => kind.Key,
                kind =>
                    kind.ToDictionary(
                        cosmetic => cosmetic.Id,
                        cosmetic => new
                        {
                            cosmetic.Id,
                            Name = cosmetic.Id,
                            Unlocked = player.Profile.Cosmetics.Contains(cosmetic.Id),
                        }
                    )
            );

    /// <summary>Wears the first owned cosmetic of each kind.</summary>
    public static void EquipDefaults(Player player)
    {
        // TryAdd keeps what is already there, so the first owned cosmetic in catalogue order wins
        // and an earlier choice survives. A kind with nothing owned gets no entry.
        foreach (
            var cosmetic in Catalogue.Cosmetics.Values.Where(cosmetic => player.Profile.Cosmetics.Contains(cosmetic.Id))
        )
            player.Profile.Equipped.TryAdd(cosmetic.Kind, cosmetic.Id);
    }

    static void Equip(Player player, Dictionary<string, string?> changes)
    {
        foreach (var (kind, id) in changes)
        {
            // Kinds are known by their entry in Equipped, which EquipDefaults creates.
            if (!player.Profile.Equipped.ContainsKey(kind))
                throw Refusal.Invalid("No such kind of cosmetic.");
            // Ownership is tested before the catalogue lookup, so an unknown id is refused without
            // being looked up. The kind must match too: an owned title cannot be worn as an
            // avatar.
            if (
                !string.IsNullOrEmpty(id)
                && !(player.Profile.Cosmetics.Contains(id) && Catalogue.Cosmetics[id].Kind == kind)
            )
                throw Refusal.NotNow("The cosmetic is not owned.");

            // A null id takes the cosmetic off but keeps the entry, so the kind can be equipped
            // again later.
            player.Profile.Equipped[kind] = id ?? "";
        }
    }
}
