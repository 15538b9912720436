/*
 * Shows how many players a search found, and hands the stream of nameplate lists to a nested
 * container. A model change rewrites the count and swaps the container's binding, while the close
 * button forwards to the model's action.
 */
using QuillmoorGames.Velk.Game.UI.Controls.Containers;

namespace QuillmoorGames.Velk.Game.UI.Controls;

/// <summary>The players that a search found.</summary>
public sealed record FindFriendResultsModel(
    int ResultCount,
    IObservable<SocialNameplateContainerModel>? SocialNameplateContainerModel = null,
    Action? OnClosePressed = null
);

/// <summary>The count and the list of a search's results.</summary>
public sealed class FindFriendResultsViewModel : ViewModel<FindFriendResultsModel>
{
    public Button? closeButton;
    public LocaliseText? resultCountLocText;
    public SocialNameplateContainerViewModel? socialNameplateContainer;
    public LocalisedString? resultCountLocString;

    readonly SerialDisposable binding = new();

    /// <summary>
    /// Ties the binding's lifetime to this view model, so that the last subscription ends with it.
    /// </summary>
    public FindFriendResultsViewModel() => binding.AddTo(this);

    public static IReadOnlyDictionary<string, FindFriendResultsModel> StaticTestData =>
        new Dictionary<string, FindFriendResultsModel> { ["Example"] = new(ResultCount: 99) };

    protected override void OnStart() => Forward(closeButton, model => model.OnClosePressed);

    protected override void OnModelChanged(FindFriendResultsModel model)
    {
        resultCountLocText?.Set(resultCountLocString, model.ResultCount);
        // Assigning disposes the binding of the previous model, so an older stream can't go on
        // filling the list. Without a container this stores null, which ends the earlier binding
        // too.
        binding.Disposable = socialNameplateContainer?.Bind(model.SocialNameplateContainerModel);
    }
}
