using QuillmoorGames.Velk.Game.Localisation.Server;

namespace QuillmoorGames.Velk.Game.UI.Controls;

/// <summary>A short label, given as a key of the server's texts.</summary>
public sealed record TagModel(string? Tag);

/// <summary>Shows a short label.</summary>
public sealed class TagViewModel : ViewModel<TagModel>
{
    public ServerLocaliseText? text;

    protected override void OnModelChanged(TagModel model) => text?.SetKey(model.Tag);
}
