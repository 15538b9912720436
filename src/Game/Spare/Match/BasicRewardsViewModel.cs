/*
 * Takes an idle view from the pool for each reward, or instantiates the template when none is
 * left. A view returns to the pool through its reward's OnComplete.
 */
using QuillmoorGames.Velk.Game.UI.Controls;

namespace QuillmoorGames.Velk.Game.UI.Screens;

/// <summary>Rewards that set off together.</summary>
public sealed class BasicRewardsModel
{
    public List<BasicRewardModel> BasicRewards { get; init; } = [];
}

/// <summary>Flies each reward of a model with a pooled view. Earlier flights carry on.</summary>
public sealed class BasicRewardsViewModel : ViewModel<BasicRewardsModel>
{
    public Transform? container;
    public ITemplate<BasicRewardViewModel>? template;

    Stack<BasicRewardViewModel>? pool;

    protected override void OnStart() => pool ??= CollectChildren();

    protected override void OnModelChanged(BasicRewardsModel model)
    {
        // A model may come before OnStart. Collecting only once keeps views in flight from being
        // hidden and pooled again.
        var idle = pool ??= CollectChildren();
        foreach (var reward in model.BasicRewards)
        {
            if ((idle.TryPop(out var pooled) ? pooled : template?.Instantiate(container ?? Transform)) is not { } view)
                return;

            // Set before the model, because setting the model starts the flight. It replaces any
            // handler the reward already had.
            reward.OnComplete = () =>
            {
                view.SetActive(false);
                idle.Push(view);
            };
            view.SetActive(true);
            view.Model = reward;
        }
    }

    Stack<BasicRewardViewModel> CollectChildren()
    {
        var views =
            container
                ?.Children.Select(child => child.GetComponent<BasicRewardViewModel>())
                .OfType<BasicRewardViewModel>()
                .ToList()
            ?? [];
        views.ForEach(view => view.SetActive(false));
        return new(views);
    }
}
