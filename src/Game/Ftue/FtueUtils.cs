using Games.Quillmoor.Navigation;

namespace QuillmoorGames.Velk.Game.Ftue;

/// <summary>Streams that several tutorial components derive from the service.</summary>
public static class FtueUtils
{
    /// <summary>True while the player should be able to press only the tutorial's button.</summary>
    public static IObservable<bool> GetSomeFtueButtonActiveObservable(this IFtueService ftueService) =>
        FtueButton.ActiveFtueButton.CombineLatest(
            ftueService.FtueSequenceStatus,
            (button, status) =>
                button.Exists() || status?.Stage is { ButtonId.Length: > 0, AllowOtherInteractions: false }
        );

    /// <summary>Where steps lead the player from the current screen. It goes there for good, in place of its usual next route.</summary>
    public static IObservable<string?> ForcedRoutes(
        this IFtueService ftueService,
        INavigationService navigationService
    ) =>
        ftueService
            .CurrentFtueStep.Select(step => step?.FtueForceNavigation)
            .WhereNotNull()
            .Where(forced => forced.FromPath == navigationService.GetCurrentHistoryState().URL.AbsolutePath)
            .Select(forced => forced.ToPath);

    /// <summary>Whether the player has to do what the tutorial says before anything else.</summary>
    public static bool IsScreenLocked(this IFtueService ftueService) =>
        FtueButton.ActiveFtueButton.Value.Exists()
        || ftueService.FtueSequenceStatus.Current()?.Stage is { AllowOtherInteractions: false };
}
