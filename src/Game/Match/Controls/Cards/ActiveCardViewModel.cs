/*
 * Shows a board card's face through a nested card view, and switches on a container while the card
 * counts as hit. A model arrives either through Transition, which animates the face and stores the
 * model last, or through OnModelChanged, which sets the face at once. Both first call
 * UpdateLayout, which also renews the subscription that lets tutorial stages reveal the cost or
 * the power.
 */
using QuillmoorGames.Velk.Game.Cards;
using QuillmoorGames.Velk.Game.Ftue;
using QuillmoorGames.Velk.Game.UI.Controls;

namespace QuillmoorGames.Velk.Game.Match.Controls;

/// <summary>The face of a card on the board. Its cost shows only while the tutorial points at it.</summary>
public sealed class ActiveCardViewModel : AnimatedViewModel<ActiveCardModel>
{
    const int TutorialPriority = 100;

    public FullCardViewModel? fullCard;
    public SceneObject? wasHitContainer;
    public float wasHitEnableTime;

    readonly SerialDisposable tutorialStages = new();

    [Inject]
    IFtueService ftueService = null!;

    public static IReadOnlyDictionary<string, ActiveCardModel> StaticTestData =>
        new Dictionary<string, ActiveCardModel>
        {
            ["Player"] = new()
            {
                FullCardModel = FullCardViewModel.StaticTestData["Example"],
                IsPlayer = true,
                OnBoard = true,
            },
        };

    public FullCardViewModel? FullCard => fullCard;

    protected override async Task Transition(ActiveCardModel newModel)
    {
        UpdateLayout(newModel);
        var face = fullCard.TransitionTo(newModel.FullCardModel);
        // Model is still the old one until StoreModel runs, so the wait happens only when the hit
        // flag turns on, not while it stays on. The face's transition has already begun and is
        // awaited afterwards.
        if (newModel.WasHit && Model?.WasHit != true)
            await Wait.Seconds(wasHitEnableTime);
        await face;
        StoreModel(newModel);
    }

    protected override void OnModelChanged(ActiveCardModel model)
    {
        UpdateLayout(model);
        fullCard?.Model = model.FullCardModel;
    }

    protected override void OnDestroyed() => tutorialStages.Dispose();

    void UpdateLayout(ActiveCardModel model)
    {
        wasHitContainer?.SetActive(model.WasHit);
        // Replacing the subscription disposes the previous one, so a callback that captured an
        // older model can no longer change the face.
        tutorialStages.Disposable = ftueService.CompletedMatchStages.Subscribe(completed =>
        {
            ShowIfNext(model.FullCardModel?.Blood, completed, "ftue_blood", new() { ShowCost = true });
            ShowIfNext(model.FullCardModel?.Influence, completed, "ftue_power", new() { ShowPower = true });
        });
    }

    void ShowIfNext(CardStatModel? stat, IReadOnlyList<string> completed, string id, FullCardVisibility.Values values)
    {
        // A missing stat or stages model also lands in the else branch, which withdraws an entry
        // that an earlier model added under the same id.
        if (stat?.FtueStagesModel?.IsNextStage(completed) == true)
            fullCard?.FullCardVisibility.Add(id, values, TutorialPriority);
        else
            fullCard?.FullCardVisibility.Remove(id);
    }
}
