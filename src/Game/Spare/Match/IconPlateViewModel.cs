namespace QuillmoorGames.Velk.Game.UI.Controls;

/// <summary>What an icon plate stands for.</summary>
public enum IconPlateType
{
    Mana,
    Health,
    Cards,
}

/// <summary>An icon, in its default or its secondary form.</summary>
public sealed record IconPlateModel(IconPlateType IconPlateType = default, bool Secondary = false);

/// <summary>Shows one icon of a row.</summary>
public sealed class IconPlateViewModel : ViewModel<IconPlateModel>
{
    public Image? iconImage;
    public List<IconPlateImage> iconTypeImage = [];

    public static IReadOnlyDictionary<string, IconPlateModel> StaticTestData =>
        new Dictionary<string, IconPlateModel> { ["Example"] = new() };

    protected override void OnModelChanged(IconPlateModel model)
    {
        var images = iconTypeImage.Find(entry => entry.Type == model.IconPlateType);
        iconImage?.Sprite = model.Secondary ? images?.SecondaryImage : images?.DefaultImage;
    }

    /// <summary>The two forms of one icon.</summary>
    public sealed record IconPlateImage(IconPlateType Type, Sprite? DefaultImage, Sprite? SecondaryImage);
}
