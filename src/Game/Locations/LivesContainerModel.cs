using QuillmoorGames.Velk.Game.UI.Controls.Containers;

namespace QuillmoorGames.Velk.Game.Locations;

/// <summary>One slot of a row of lives.</summary>
public sealed class LifeModel
{
    public bool Available { get; set; }

    /// <summary>The slot has changed since the player last looked, so it animates.</summary>
    public bool ShouldTransition { get; set; }
}

/// <summary>A chronicle's row of lives.</summary>
public sealed class LivesContainerModel : BaseContainerModel<LifeModel>
{
    public LivesContainerModel(int available, int maximum, int? previouslyAvailable = null) =>
        Models = [
            .. Enumerable
                .Range(0, Math.Max(maximum, 0))
                .Select(slot => new LifeModel
                {
                    Available = slot < available,
                    ShouldTransition = previouslyAvailable is { } before && (slot < before) != (slot < available),
                }),
        ];

    /// <summary>None is missing that time could bring back.</summary>
    public bool IsFull => Models?.All(life => life.Available) != false;
}
