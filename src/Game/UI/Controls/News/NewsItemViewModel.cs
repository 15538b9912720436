using System.Net;
using Games.Quillmoor.UIFramework;
using QuillmoorGames.Velk.Game.LiveAssets;
using QuillmoorGames.Velk.Game.Localisation.Server;
using QuillmoorGames.Velk.Game.Network.Transport;
using QuillmoorGames.Velk.Game.Utils;

namespace QuillmoorGames.Velk.Game.UI.Controls;

/// <summary>An article of the news. Its title and text are server keys.</summary>
public sealed record NewsItemModel(
    string? Title,
    string? Description,
    string? ImageUrl = null,
    bool Claimed = false,
    bool HasGift = false,
    Action? OnClick = null
);

/// <summary>An article, with the picture that it fetches from the web.</summary>
public sealed class NewsItemViewModel : ViewModel<NewsItemModel>
{
    const int MostImageBytes = 8 << 20;
    const int LongestImageSide = 4096;

    public ServerLocaliseText? title;
    public ServerLocaliseText? description;
    public Image? image;
    public LayoutElement? imageLayoutElement;
    public Button? button;
    public float imageMaxWidth = 1024;
    public float imageMaxHeight = 1024;
    public SceneObject? claimedIcon;

    /// <summary>Tells that pressing the article will give something.</summary>
    public SceneObject? giftNotice;
    public Colour claimedColour = Colour.Grey;
    public Colour defaultColour = Colour.White;

    readonly LatestRun download = new();

    [Inject(Optional = true)]
    PicturesBeforeScreen? picturesBeforeScreen = null;

    string? imageUrl;
    Texture? texture;

    public static IReadOnlyDictionary<string, NewsItemModel> StaticTestData =>
        new Dictionary<string, NewsItemModel> { ["No Image"] = new("Title", "Description", HasGift: true) };

    /// <summary>The largest size within the limits that keeps a picture's shape.</summary>
    public Vector2 Fit(Vector2 picture) => picture * MathF.Min(imageMaxWidth / picture.X, imageMaxHeight / picture.Y);

    protected override void OnStart() => Forward(button, model => model.OnClick);

    protected override void OnDestroyed() => ReleaseImage();

    protected override void OnModelChanged(NewsItemModel model)
    {
        title?.SetKey(model.Title);
        description?.SetKey(model.Description);
        image?.Colour = model.Claimed ? claimedColour : defaultColour;
        claimedIcon?.SetActive(model.Claimed);
        giftNotice?.SetActive(model.HasGift && !model.Claimed);

        // Marking the news as seen brings every model again, and the pictures would blink.
        if (model.ImageUrl is not null && model.ImageUrl == imageUrl)
            return;

        ReleaseImage();
        imageUrl = model.ImageUrl;
        image?.SetActive(false);
        if (WebAddresses.Parse(imageUrl) is not { } address)
            return;

        var arrival = SetImageFromWeb(address, download.Begin());
        picturesBeforeScreen?.WaitFor(arrival);
        arrival.Forget();
    }

    async Task SetImageFromWeb(Uri address, CancellationToken token)
    {
        byte[] bytes;
        try
        {
            bytes = await WebRequests.GetBytes(address, MostImageBytes, token);
        }
        catch (Exception exception) when (exception is HttpRequestException or WebException)
        {
            GameLogger.WarningFormat("The picture at {0} did not arrive: {1}", address, exception.Message);
            return;
        }

        var decoded = await Worker.Run(() => Texture.FromBytes(bytes, longestSide: LongestImageSide), token);
        if (token.IsCancellationRequested)
            decoded?.Destroy();
        else if (decoded is not null)
            Show(decoded);
    }

    void Show(Texture picture)
    {
        texture = picture;
        image?.Sprite = new(picture);
        image?.SetActive(true);
        var size = Fit(picture.Size);
        imageLayoutElement?.PreferredWidth = size.X;
        imageLayoutElement?.PreferredHeight = size.Y;
    }

    void ReleaseImage()
    {
        download.Cancel();
        texture?.Destroy();
        texture = null;
    }
}
