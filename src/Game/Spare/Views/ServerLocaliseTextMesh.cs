namespace QuillmoorGames.Velk.Game.Localisation.Server;

/// <summary>Keeps a text in the 3D scene showing the server's text for a key.</summary>
public sealed class ServerLocaliseTextMesh : Component
{
    /// <summary>The text on the same object, unless another is wired.</summary>
    public TextRenderer? text;

    /// <summary>A key without a text shows nothing, unless it is prelocalised.</summary>
    public bool emptyIfNull;

    IServerLocalisationService? localisation;
    string? stringKey;
    bool isPrelocalised;

    public void SetKey(string? key, bool prelocalised = false)
    {
        stringKey = key;
        isPrelocalised = prelocalised;
        UpdateString();
    }

    [Inject]
    void Initialise(IServerLocalisationService service)
    {
        localisation = service;
        service.OnUpdated.Subscribe(_ => UpdateString()).AddTo(this);
    }

    void UpdateString()
    {
        if (localisation is not null && (text ??= this.GetComponent<TextRenderer>()) is { } target)
            target.Text = ServerLocaliseText.TextFor(localisation, stringKey, emptyIfNull && !isPrelocalised);
    }
}
