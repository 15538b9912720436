using QuillmoorGames.Velk.Scenes;

namespace QuillmoorGames.Velk.Playthrough.Tests;

public sealed class MusicTests
{
    [Fact]
    public void TheMusicFollowsThePlayerIntoAMatchAndBackAndNoEventIsSilent()
    {
        using var game = TestGame.AtHub(new() { Seed = 7 });
        HashSet<SoundEvent> posted = [];
        using var listening = SoundEngine.Current.Posted.Subscribe(sound => posted.Add(sound));
        Assert.Equal([Sounds.FrontendMusic], Playing());

        var match = game.StartMatch();
        Assert.Contains(Sounds.SearchMood, posted);
        Assert.Equal([Sounds.MatchMusic], Playing());

        match.TakeTurn();
        match.TakeTurn();
        match.Retreat();
        game.Until(() => Playing() is []);
        match.Leave();
        game.ContinueToHub();
        Assert.Equal([Sounds.FrontendMusic], Playing());
        Assert.All(posted, sound => Assert.True(SoundEngine.Current.Knows(sound), sound.Name));

        static SoundEvent[] Playing() =>
            [.. new[] { Sounds.FrontendMusic, Sounds.MatchMusic }.Where(SoundEngine.Current.IsPlaying)];
    }
}
