/*
 * Watches the effect pools on every frame and counts, for each trigger type, the frames in which
 * one of its timelines plays. Tests read those counts as the types seen, and ask separately which
 * pools have a player out. Disposing ends the watching.
 */
using QuillmoorGames.Velk.Game.Match.VFX;
using QuillmoorGames.Velk.Game.Match.VFX.VfxPlayers;
using static QuillmoorGames.Velk.Game.Data.Consts;

namespace QuillmoorGames.Velk.Playthrough.Tests;

/// <summary>Notes which effects play. Frames of those that VELK_FILM names ("Reveal,Buff" or "all") go to artifacts/film.</summary>
sealed class EffectFilm : IDisposable
{
    const int FramesApart = 6;
    const int MostPictures = 12;

    static readonly string[] Filmed = Environment.GetEnvironmentVariable("VELK_FILM")?.Split(',') ?? [];

    readonly Dictionary<VFXTriggerTypes, VfxPool> pools;
    readonly Dictionary<VFXTriggerTypes, int> framesSeen = [];
    readonly IDisposable watching;

    public EffectFilm(TestGame game, string name)
    {
        // The last word of a pool's object name must be a trigger type, and no two pools may share
        // one; otherwise this throws.
        pools = game
            .Application.Scenes.FindAll<VfxPool>()
            .ToDictionary(pool => Enum.Parse<VFXTriggerTypes>(pool.SceneObject.Name.Split(' ')[^1]));
        watching = Streams.EveryFrame().Subscribe(_ => Watch(name));
    }

    public IEnumerable<VFXTriggerTypes> Seen => framesSeen.Keys;

    /// <summary>The types that have a player out of its pool.</summary>
    public IEnumerable<VFXTriggerTypes> InUse =>
        pools.Where(pool => pool.Value.GetComponentInChildren<BaseMatchVfx>() is not null).Select(pool => pool.Key);

    public void Dispose() => watching.Dispose();

    void Watch(string name)
    {
        foreach (var (type, pool) in pools)
        {
            if (!pool.Exists() || !pool.GetComponentsInChildren<TimelinePlayer>().Exists(player => player.IsPlaying))
                continue;

            // Counting starts at 1, so pictures 0, 1 and 11 are taken at frames 3, 9 and 69, and
            // none later.
            var (picture, offset) = Math.DivRem(framesSeen[type] = framesSeen.GetValueOrDefault(type) + 1, FramesApart);
            if ((Filmed is ["all"] || Filmed.Contains($"{type}")) && offset == 3 && picture < MostPictures)
                ScreenCapture.SavePng(Artifacts.PathOf("film", $"{name}-{type}", $"{picture:00}.png"));
        }
    }
}
