using Games.Quillmoor.UIFramework;
using QuillmoorGames.Velk.Game.LiveAssets;
using QuillmoorGames.Velk.Game.Localisation.Server;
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
    /// <summary>A local server's, so they show only while one runs.</summary>
    const string SamplePictures = "http://127.0.0.1:7350/LiveAssets/";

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

    readonly SerialDisposable picture = new();

    [Inject(Optional = true)]
    WebPictures? webPictures = null;

    public static IReadOnlyDictionary<string, NewsItemModel> StaticTestData =>
        new Dictionary<string, NewsItemModel>
        {
            ["Wide Image"] = new("Title", "Description", SamplePictures + "location_story_image/old_palace.png"),
            ["Tall Image"] = new("Title", "Description", SamplePictures + "pack/CARD_PACK.png"),
            ["No Image"] = new("Title", "Description", HasGift: true),
        };

    /// <summary>The largest size within the limits that keeps a picture's shape.</summary>
    public Vector2 Fit(Vector2 picture) => picture * MathF.Min(imageMaxWidth / picture.X, imageMaxHeight / picture.Y);

    protected override void OnStart() => Forward(button, model => model.OnClick);

    protected override void OnDestroyed() => picture.Dispose();

    protected override void OnModelChanged(NewsItemModel model)
    {
        button?.Enabled = model.OnClick is not null;
        title?.SetKey(model.Title);
        description?.SetKey(model.Description);
        image?.Colour = model.Claimed ? claimedColour : defaultColour;
        claimedIcon?.SetActive(model.Claimed);
        giftNotice?.SetActive(model.HasGift && !model.Claimed);

        // Whoever showed the picture before still holds it, so that a list that moves up does not blink.
        image?.SetActive(false);
        picture.Disposable = WebAddresses.Parse(model.ImageUrl) is { } address
            ? webPictures?.Get(address).Subscribe(Show)
            : null;
    }

    void Show(Sprite sprite)
    {
        image?.Sprite = sprite;
        image?.SetActive(true);
        var size = Fit(sprite.Size);
        imageLayoutElement?.PreferredWidth = size.X;
        imageLayoutElement?.PreferredHeight = size.Y;
    }
}
