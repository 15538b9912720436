using QuillmoorGames.Velk.Game.Data.Mappings;

namespace QuillmoorGames.Velk.Game.UI;

/// <summary>A part of a view that takes its look from a clan.</summary>
public interface IClanSetter
{
    void SetClan(string clanId);
}

/// <summary>Gives the graphic on its object a clan's colour, and leaves it as opaque as it was.</summary>
public sealed class ClanColour : Component, IClanSetter
{
    public IdToColourMapping? clanToColourMapping;

    public void SetClan(string clanId)
    {
        if (clanToColourMapping is not null && this.GetComponent<Graphic>() is { } graphic)
            graphic.Colour = clanToColourMapping.GetDataForId(clanId).WithAlpha(graphic.Colour.A);
    }
}
