namespace QuillmoorGames.Velk.Game.UI.Controls;

/// <summary>A search for other players by name.</summary>
public sealed record FindFriendModel(bool IsSearching = false, Action<string>? OnSearch = null);

/// <summary>A search field, locked while a search runs.</summary>
public sealed class FindFriendViewModel : ViewModel<FindFriendModel>
{
    public InputField? searchInputField;
    public Button? searchButton;

    protected override void OnStart()
    {
        if (searchInputField is { } field)
            searchButton?.Clicked.Subscribe(_ => Model?.OnSearch?.Invoke(field.Text)).AddTo(this);
    }

    protected override void OnModelChanged(FindFriendModel model)
    {
        searchButton?.Interactable = !model.IsSearching;
        searchInputField?.Interactable = !model.IsSearching;
    }
}
