using QuillmoorGames.Velk.Game.Match.VFX.VfxPlayers;
using static QuillmoorGames.Velk.Game.Match.VFX.ExposedPropertyKeys;

namespace QuillmoorGames.Velk.Game.Match.VFX;

public static partial class PropertyTableUtils
{
    /// <summary>Binds a track to the playing part's transform of this kind, when there is one.</summary>
    public static void BindFromTable(this TimelinePlayer player, Track track, TransformProperty property)
    {
        if (player.GetTransform(property, player.GetEffectIndex()) is { } transform)
            player.Bind(track, transform);
    }

    /// <summary>The index of the effect part that the table belongs to.</summary>
    public static int GetEffectIndex(this IReferenceTable table) =>
        table.TryGetValue(Property.IndexedMatchVfx.ToPropertyName(), out IndexedBaseMatchVfx? part)
            ? part.CurrentIndex
            : 0;
}
