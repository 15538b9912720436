namespace QuillmoorGames.Velk.Game.UI.Controls;

/// <summary>A badge: a dot while <see cref="Show"/> says so, or the count of <see cref="Amount"/>.</summary>
public sealed class CallToActionModel
{
    public IObservable<bool>? Show { get; set; }
    public IObservable<int>? Amount { get; set; }
}
