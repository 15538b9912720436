using Games.Quillmoor.Navigation;
using QuillmoorGames.Velk.Game.Audio;
using QuillmoorGames.Velk.Game.Navigation;
using QuillmoorGames.Velk.Game.Ranked;
using static QuillmoorGames.Velk.Game.Data.Consts;
using Parameters = Games.Quillmoor.Navigation.Parameters;

namespace QuillmoorGames.Velk.Game.Loaders;

/// <summary>The steps shared by the screens between a match and the hub.</summary>
static class AfterMatch
{
    /// <summary>Leads to the ladder's rewards if any are waiting, and tells whether it did.</summary>
    public static bool TryOpenRankedRewards(
        this INavigationService navigation,
        IRankedService ranked,
        string? returnUrl
    )
    {
        if (!ranked.HasNewRewards())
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
