using QuillmoorGames.Velk.Game.Localisation.Server;

namespace QuillmoorGames.Velk.Game.UI.Controls;

/// <summary>A title to wear under the player's name.</summary>
public sealed class CustomisationTitleModel : CustomisationChoiceModel
{
    /// <summary>A server localisation key.</summary>
    public string? Name { get; set; }
}

/// <summary>Shows a title as a row.</summary>
public sealed class CustomisationTitleViewModel : CustomisationChoiceViewModel<CustomisationTitleModel>
{
    public ServerLocaliseText? serverLocaliseText;

    protected override void OnModelChanged(CustomisationTitleModel model)
    {
        serverLocaliseText?.SetKey(model.Name);
        base.OnModelChanged(model);
    }
}
