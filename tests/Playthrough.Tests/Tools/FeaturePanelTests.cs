using QuillmoorGames.Velk.Game.Cards;
using QuillmoorGames.Velk.Game.DialogueSystem;
using QuillmoorGames.Velk.Game.Navigation;

namespace QuillmoorGames.Velk.Playthrough.Tests;

public sealed class FeaturePanelTests
{
    [Fact]
    public void ThePanelsThatGrantThingsChangeWhatTheGameShows()
    {
        using var game = TestGame.AtHub(new() { Debug = true });
        var collection = game.Get<ICardCollectionService>();
        var unowned = Cards().First(card => !card.Owned && card.CardData is { Hidden: false, Token: false }).Id;

        game.OpenPanel("Bundles");
        game.Fill(Panels.FieldBeside("Unlock Card"), unowned);
        Press("Unlock Card", () => collection.GetOwnedCards().ContainsKey(unowned));
        Press("Unlock all cards", () => Cards().All(card => card.Owned || card.CardData.Hidden || card.CardData.Token));
        game.Click("Close");

        game.OpenPanel("Card Collection");
        var selected = Cards().First(card => card.Owned);
        var instance = selected.CardInstanceId!;
        var xp = game.Profile.Cards[instance].Xp + 3;
        collection.SelectCard(selected);
        game.UntilShown("Gain");
        game.Fill(Panels.FieldBeside("Gain"), "3");
        Press("Gain", () => game.Profile.Cards[instance].Xp == xp);
        Press("Max Out XP", () => game.Profile.Cards.Values.All(card => card.Xp > xp));
        game.UntilShown("Max Out XP");
        game.Click("Close");

        game.OpenPanel("Collection Level");
        var score = game.Profile.CollectionScore;
        game.Fill(Panels.FieldBeside("Change"), "12");
        Press("Change", () => game.Profile.CollectionScore == score + 12);
        game.Click("Close");

        game.OpenPanel("Cosmetics");
        Press("Unlock all cosmetics", () => game.Profile.Cosmetics.Contains("TI_BASE_AB_PLUS"));
        game.Click("Close");

        game.OpenPanel("Bundles");
        Press("Max all cards", () => game.Profile.Cards[instance].Level > 6);

        List<CardCollectionCardData> Cards() => collection.CollectionData.Current()!;

        void Press(string button, Func<bool> done)
        {
            game.Click(button);
            game.Until(done, what: $"the effect of {button}");
        }
    }

    [Theory]
    [InlineData("Reward Sequence", "Play All types Sequence")]
    [InlineData("Reward Sequence", "Play FTUE Avatars Sequence")]
    [InlineData("Card Reward Sequence", "Play Sequence")]
    public void ASampleSequencePlaysAndLeadsBackToTheHub(string group, string button)
    {
        using var game = TestGame.AtHub(new() { Debug = true });
        game.OpenPanel(group);
        game.Click(button);

        game.UntilRoute(Routes.GachaRewards);
        game.SitThroughRewards();
        game.UntilRoute(Routes.Frontend);
    }

    [Fact]
    public void AMatchIsPlayedAtTheChosenLocation()
    {
        using var game = TestGame.AtHub(new() { Debug = true });
        game.OpenPanel("Play Against AI");
        game.Click("exchange");
        game.Click("Play Against AI Match");
        game.Click("Close");

        game.UntilRoute(Routes.Match);
        Assert.Equal("exchange", game.Match.UntilAsked().State.StaticGameState!.Location);
    }

    [Fact]
    public void ATutorialMatchIsSpokenInFinishedAndSkipped()
    {
        using var game = new TestGame(new() { Debug = true, Tutorial = true });
        game.SignIn();
        game.Click("Skip");
        game.UntilRoute(Routes.Match);
        game.UntilShown("Hold the");
        game.OpenPanel("Match");
        game.Click(game.View<MatchDialogueSystem>().Speakers.First().SpeakerId!);
        game.Click("Post Line");
        game.UntilShown("You bring a coin counter against me?");

        game.OpenPanel("FTUE");
        game.Click("Finish match and go to frontend");
        game.UntilRoute(Routes.Frontend);
        game.Advance(2);
        game.Click("Complete All FTUE Steps");
        game.UntilShown("All FTUE Steps Completed");
    }
}
