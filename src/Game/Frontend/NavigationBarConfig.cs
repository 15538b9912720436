using System.Diagnostics.CodeAnalysis;

namespace QuillmoorGames.Velk.Game.Frontend;

/// <summary>The tabs that the navigation bar can have.</summary>
public enum NavigationTab
{
    Shop,
    Home,
    Collection,
    DeckEdit,
    Season,
    PrivateGame,
    News,
}

/// <summary>Where each tab of the navigation bar leads.</summary>
public sealed class NavigationBarConfig
{
    public IReadOnlyList<Tab> Tabs { get; init; } = [];

    public bool GetTab(NavigationTab navigationTab, [NotNullWhen(true)] out Tab? tab) =>
        (tab = Tabs.FirstOrDefault(candidate => candidate.NavigationTab == navigationTab)) is not null;

    /// <summary>A tab's route, with the id that a press reports and the sound that it makes.</summary>
    public sealed record Tab(
        NavigationTab NavigationTab,
        string Url,
        string MetricId,
        SoundEvent? OnPressedAudioEvent = null
    );
}
