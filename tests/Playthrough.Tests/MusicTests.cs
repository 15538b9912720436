/*
 * Listens to the sounds the game posts while it is played, and checks which are heard, in what
 * order and how often. The tests subscribe to the sound engine's stream, play through a match, two
 * panels or a turn that runs out, and compare what was collected. Music is also checked by asking
 * the engine what is playing.
 */
using Games.Quillmoor.Navigation;
using QuillmoorGames.Velk.Game.Decks;
using QuillmoorGames.Velk.Game.Frontend;
using QuillmoorGames.Velk.Game.Loaders;
using QuillmoorGames.Velk.Game.Matchmaking;
using QuillmoorGames.Velk.Game.Navigation;
using QuillmoorGames.Velk.Game.UI.Controls;
using QuillmoorGames.Velk.Scenes;

namespace QuillmoorGames.Velk.Playthrough.Tests;

public sealed class MusicTests
{
    [Fact]
    public void TheMusicFollowsThePlayerIntoAMatchAndBackAndNoEventIsSilent()
    {
        using var game = TestGame.AtHub(new() { Seed = 7 });
        // A set is enough here, as this test asks whether a sound was posted and not how often.
        HashSet<SoundEvent> posted = [];
        using var listening = SoundEngine.Current.Posted.Subscribe(sound => posted.Add(sound));
        Assert.Equal([Sounds.FrontendMusic], Playing());

        var match = game.StartMatch();
        Assert.Contains(Sounds.SearchMood, posted);
        // Exactly one of the clan places may have been heard during the match.
        Assert.Single(Sounds.ClanPlaces.Data, place => posted.Contains(place.Data));
        Assert.Equal([Sounds.MatchMusic], Playing());

        match.TakeTurn();
        match.TakeTurn();
        match.Retreat();

        // The music dies away before the result is heard.
        game.Until(() => posted.Contains(Sounds.StopMatchMusic));
        Assert.DoesNotContain(Sounds.Retreat, posted);
        game.Until(() => posted.Contains(Sounds.Retreat));
        game.Until(() => Playing().SequenceEqual([Sounds.FrontendMusic]));

        match.Leave();
        game.ContinueToHub();
        Assert.Equal([Sounds.FrontendMusic], Playing());
        // Reports by name a posted sound that the engine does not know, which would otherwise pass
        // in silence.
        Assert.All(posted, sound => Assert.True(SoundEngine.Current.Knows(sound), sound.Name));

        // Looks at both pieces of music in a fixed order, so a result with one of them also proves
        // that the other is not playing.
        static SoundEvent[] Playing() =>
            [.. new[] { Sounds.FrontendMusic, Sounds.MatchMusic }.Where(SoundEngine.Current.IsPlaying)];
    }

    [Fact]
    public void PanelsSoundAsTheyOpenAndAsTheyClose()
    {
        using var game = TestGame.AtHub();
        // Serves both as the filter and as the expected order: the settings popup opens and
        // closes, then the deck selection does.
        SoundEvent[] sounds = [Sounds.PopupOpen, Sounds.PopupClose, Sounds.MenuOpen, Sounds.MenuClose];
        List<SoundEvent> posted = [];
        using var listening = SoundEngine.Current.Posted.Where(sounds.Contains).Subscribe(posted.Add);

        OpenAndClose(game.View<TopBarViewModel>().settingsButton!);
        OpenAndClose(game.View<FrontendDeckSelectionViewModel>());

        // The lists have to be equal, so a sound posted twice or in the wrong place fails as well
        // as a missing one.
        Assert.Equal(sounds, posted);

        void OpenAndClose(Component opener)
        {
            // The second after each action lets the panel finish opening or closing before the
            // next key or click.
            game.Click(opener);
            game.Advance(1);
            game.PressKey(Key.Escape);
            game.Advance(1);
        }
    }

    [Fact]
    public void TheLastSecondsOfATurnAreCountedDownOnce()
    {
        using var game = TestGame.AtHub();
        using var friend = new Friend(game);
        var deck = game.Get<IDeckService>().GetSelectedDeckId()!;
        var search = new MatchMakingOptions(GameMode.Ranked, deck, new(), MatchMakingOptions.HostileTakeover);
        game.Get<INavigationService>().OpenMatchmaking(search);
        game.Advance(2);
        friend.Search(search);
        friend.Join();
        game.UntilRoute(Routes.Match);
        game.Match.UntilAsked();
        List<SoundEvent> posted = [];
        using var listening = SoundEngine.Current.Posted.Subscribe(posted.Add);

        // Nobody ends the turn, so the ticking has to start and stop by itself within 90 seconds.
        game.Until(() => posted.Contains(Sounds.StopTimerTicking), seconds: 90);

        // Demands one start of the ticking; a countdown begun again on each second would post it
        // several times.
        Assert.Single(posted, Sounds.TimerTicking);
        Assert.False(SoundEngine.Current.IsPlaying(Sounds.TimerTicking));
    }
}
