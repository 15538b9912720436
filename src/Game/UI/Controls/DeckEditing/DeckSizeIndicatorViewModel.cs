using System.Globalization;

namespace QuillmoorGames.Velk.Game.UI.Controls;

/// <summary>How many cards a deck holds, and how many it should.</summary>
public sealed record DeckSizeIndicatorModel(int Size = 0, int? TargetSize = null, bool Invalid = false);

/// <summary>A deck's size against its target. The formats are rich text, given the size and the target.</summary>
public sealed class DeckSizeIndicatorViewModel : ViewModel<DeckSizeIndicatorModel>
{
    public Label? text;
    public SceneObject? invalidContainer;
    public string lessFormat = "";
    public string exactFormat = "";
    public string moreFormat = "";

    public static IReadOnlyDictionary<string, DeckSizeIndicatorModel> StaticTestData =>
        new Dictionary<string, DeckSizeIndicatorModel>
        {
            ["Example"] = new(30),
            ["Too Few"] = new(20, 30, Invalid: true),
            ["Too Many"] = new(40, 30, Invalid: true),
        };

    protected override void OnModelChanged(DeckSizeIndicatorModel model)
    {
        var format =
            model.Size < model.TargetSize ? lessFormat
            : model.Size > model.TargetSize ? moreFormat
            : exactFormat;
        text?.Text = string.Format(CultureInfo.InvariantCulture, format, model.Size, model.TargetSize);
        invalidContainer?.SetActive(model.Invalid);
    }
}
