/*
 * Turns the clans' looks and texts into tables keyed by clan id, with the entry for no clan as the
 * fallback. The tables of looks take their rows from ClanLook.All through Each; Names takes its
 * rows from Descriptions, whose ids are written out by hand. The properties build a new table at
 * every read.
 */
using QuillmoorGames.Velk.Game.Data.Mappings;

namespace QuillmoorGames.Velk.Scenes;

/// <summary>What views look up by a clan's id.</summary>
public static class ClanTables
{
    public static IdToColourMapping Colours =>
        new() { FallbackData = ClanLook.None.Colour, Rows = Each(clan => clan.Colour) };

    public static IdToSpriteMapping Signs =>
        new() { FallbackData = ClanLook.None.Icon, Rows = Each(clan => clan.Icon) };

    /// <summary>
    /// The with expression copies the shared Shadowed style, which itself stays as it is.
    /// </summary>
    public static IdToFontMaterialMapping Letterings =>
        new()
        {
            FallbackData = Lettering.Shadowed,
            Rows = Each(clan => Lettering.Shadowed with { Face = clan.Colour.Lighter(0.3f) }),
        };

    public static IdToLocalizedStringMapping Names =>
        new() { FallbackData = Strings.ClanNone, Rows = Descriptions.Data.Select(row => (row.Id, row.Data.Name)) };

    /// <summary>
    /// A new clan needs a row here as well as in ClanLook.All, or Names lacks it too.
    /// </summary>
    public static IdToLocalizedStringTooltipDefinitionMapping Descriptions =>
        new()
        {
            FallbackData = new(Strings.ClanNone, Strings.ClanNoneAbout),
            ["ember"] = new(Strings.ClanEmber, Strings.ClanEmberAbout),
            ["gilt"] = new(Strings.ClanGilt, Strings.ClanGiltAbout),
            ["thorn"] = new(Strings.ClanThorn, Strings.ClanThornAbout),
            ["ash"] = new(Strings.ClanAsh, Strings.ClanAshAbout),
            ["veil"] = new(Strings.ClanVeil, Strings.ClanVeilAbout),
            ["tide"] = new(Strings.ClanTide, Strings.ClanTideAbout),
        };

    /// <summary>A template for each clan, and one for cards of none.</summary>
    public static IdToTemplateMapping Templates(Func<ClanLook, ITemplate<Component>> make) =>
        new() { FallbackData = make(ClanLook.None), Rows = Each(make) };

    /// <summary>
    /// Select is lazy: pick runs when the rows are read, not when Each is called.
    /// </summary>
    public static IEnumerable<(string Id, T Data)> Each<T>(Func<ClanLook, T> pick) =>
        ClanLook.All.Select(clan => (clan.Id, pick(clan)));
}
