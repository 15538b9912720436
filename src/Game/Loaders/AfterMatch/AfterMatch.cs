using Games.Quillmoor.Navigation;
using QuillmoorGames.Velk.Game.Audio;
using QuillmoorGames.Velk.Game.Navigation;
using QuillmoorGames.Velk.Game.Ranked;
using QuillmoorGames.Velk.Game.Seasons;
using static QuillmoorGames.Velk.Game.Data.Consts;
using Parameters = Games.Quillmoor.Navigation.Parameters;

namespace QuillmoorGames.Velk.Game.Loaders;

/// <summary>The steps shared by the screens between a match and the hub.</summary>
static class AfterMatch
{
    /// <summary>
    /// Leads to the ladder's rewards if any are waiting, and tells whether it did. Those of a season that has ended come with the
    /// notice of its end.
    /// </summary>
    public static bool TryOpenRankedRewards(
        this INavigationService navigation,
        IRankedService ranked,
        ISeasonService seasons,
        string? returnUrl
    )
    {
        if (!ranked.HasNewRewards() || seasons.SeasonTransitionData.Current() is not null)
            return false;

        Parameters parameters = new()
        {
            [NavigationParams.ReturnURL] = string.IsNullOrEmpty(returnUrl) ? Routes.Frontend : returnUrl,
        };
        navigation.PushState(Routes.RankedRewards, parameters);
        return true;
    }

    public static void StopResultMusic(this IAudioService audio)
    {
        audio.StopMusicAndAmbience(AudioSection.Win);
        audio.StopMusicAndAmbience(AudioSection.Lose);
    }
}
