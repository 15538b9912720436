/*
 * Shows one bar of a cost curve with its cost label and card count. Transition eases the fill to
 * the new size, while OnModelChanged sets it at once; both go through filling, so that an ease
 * under way can be stopped.
 */
using Games.Quillmoor.UIFramework;

namespace QuillmoorGames.Velk.Game.UI.Controls;

/// <summary>The cards of one cost in a deck. The size is the bar's fill, from 0 to 1.</summary>
public sealed record ManaCurveBarModel(string Mana, float Size, int CardCount = 0);

/// <summary>One bar of a deck's cost curve.</summary>
public sealed class ManaCurveBarViewModel : AnimatedViewModel<ManaCurveBarModel>
{
    public Label? manaAmountText;
    public Scrollbar? bar;
    public Label? cardAmountText;
    public EasingUtils.CurveParams changeCurve = new();

    readonly LatestRun filling = new();

    public static IReadOnlyDictionary<string, ManaCurveBarModel> StaticTestData =>
        new Dictionary<string, ManaCurveBarModel> { ["Example"] = new("0", 0.5f) };

    protected override Task Transition(ManaCurveBarModel newModel)
    {
        var token = filling.Begin();
        StoreModel(newModel);
        ShowTexts(newModel);
        // Starts from the size the bar has now, even partway through an earlier fill: from 0.2 to
        // 0.6, a progress of 0.5 gives 0.4. Without a bar, or with no change in size, the
        // transition is already complete.
        if (bar is not { Size: var start } || start == newModel.Size)
            return Task.CompletedTask;

        return EasingUtils
            .Ease(changeCurve, progress => bar.Size = Maths.Lerp(start, newModel.Size, progress), token)
            .SuppressCancellation();
    }

    protected override void OnModelChanged(ManaCurveBarModel model)
    {
        // Comes first, or an ease still running would go on to overwrite the size set below.
        filling.Cancel();
        ShowTexts(model);
        bar?.Size = model.Size;
    }

    protected override void OnDestroyed() => filling.Cancel();

    void ShowTexts(ManaCurveBarModel model)
    {
        manaAmountText?.Text = model.Mana;
        cardAmountText?.SetActive(model.CardCount > 0);
        cardAmountText?.Text = $"{model.CardCount}";
    }
}
