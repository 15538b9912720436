using QuillmoorGames.Velk.Game.Data.Mappings;

namespace QuillmoorGames.Velk.Game.UI;

/// <summary>Gives the graphic on its object a clan's material.</summary>
public sealed class ClanMaterial : Component, IClanSetter
{
    public IdToMaterialMapping? clanToMaterialMapping;

    public void SetClan(string clanId)
    {
        if (clanToMaterialMapping is not null)
            this.GetComponent<Graphic>()?.Material = clanToMaterialMapping.GetDataForId(clanId);
    }
}
