using Games.Quillmoor.UIFramework;
using QuillmoorGames.Velk.Game.UI.Controls;
using QuillmoorGames.Velk.Game.UI.Controls.Containers;

namespace QuillmoorGames.Velk.Game.UI.Screens;

/// <summary>A panel of the hub that the player can close.</summary>
public abstract class LocationPanelModel : IDisposable
{
    public bool Showing { get; set; }

    /// <summary>When false, closing the panel is left to <see cref="OnClosePressed"/>.</summary>
    public bool AutoClose { get; set; } = true;
    public Action? OnClosePressed { get; set; }

    public void Dispose()
    {
        OnClosePressed = null;
        GC.SuppressFinalize(this);
    }
}

/// <summary>Shows a panel over the hub until its close button is pressed.</summary>
public abstract class LocationPanelViewModel<T> : ViewModel<T>
    where T : LocationPanelModel
{
    public SceneObject? root;
    public Button? closeButton;

    public void Show(bool show)
    {
        Model?.Showing = show;
        root?.SetActive(show);
    }

    public void Close()
    {
        Model?.OnClosePressed?.Invoke();
        if (Model?.AutoClose != false)
            Show(false);
    }

    protected abstract void ShowContent(T model);

    protected override void OnStart() => closeButton?.Clicked.Subscribe(_ => Close()).AddTo(this);

    protected override void OnModelChanged(T model)
    {
        ShowContent(model);
        if (model.Showing)
            Show(true);
    }
}

/// <summary>The places where the player can play.</summary>
public sealed class LocationSelectionScreenModel : LocationPanelModel
{
    public LocationContentContainerModel? LocationContentContainerModel { get; init; }
}

/// <summary>The panel that lists the places where the player can play.</summary>
public sealed class LocationSelectionScreenViewModel : LocationPanelViewModel<LocationSelectionScreenModel>
{
    public LocationContentContainerViewModel? locationContentPrefab;

    protected override void ShowContent(LocationSelectionScreenModel model) =>
        locationContentPrefab?.Model = model.LocationContentContainerModel;
}

/// <summary>The story of one place.</summary>
public sealed class LocationStoryScreenModel : LocationPanelModel
{
    public LocationStoryContentModel? LocationStoryContentModel { get; init; }
}

/// <summary>The panel that tells the story of one place.</summary>
public sealed class LocationStoryScreenViewModel : LocationPanelViewModel<LocationStoryScreenModel>
{
    public LocationStoryContentViewModel? locationStoryContentViewModel;

    protected override void ShowContent(LocationStoryScreenModel model) =>
        locationStoryContentViewModel?.Model = model.LocationStoryContentModel;
}
