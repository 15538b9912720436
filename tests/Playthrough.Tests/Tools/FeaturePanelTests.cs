/*
 * Uses the cheat menu's feature panels to grant cards, currency and cosmetics, to work the
 * tutorial, and to start matches and reward sequences. Most steps go through Press, which clicks a
 * button and waits until the profile, a service or the clipboard shows the effect. The order
 * within a test matters, because later steps use the cards and values that earlier ones left. The
 * tutorial tests sign in and skip ahead by hand, while the others begin at the hub.
 */
using QuillmoorGames.Velk.Game.Cards;
using QuillmoorGames.Velk.Game.Data;
using QuillmoorGames.Velk.Game.Decks;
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
        // Hidden cards and tokens are passed over, as the later check on unlocking all cards
        // exempts them too. If no such card were left, First would throw and end the test here.
        var unowned = Cards().First(card => !card.Owned && card.CardData is { Hidden: false, Token: false }).Id;

        game.OpenPanel("Bundles");
        game.Fill(Panels.FieldBeside("Unlock Card"), unowned);
        Press(game, "Unlock Card", () => collection.GetOwnedCards().ContainsKey(unowned));
        Press(
            game,
            "Unlock all cards",
            () => Cards().All(card => card.Owned || card.CardData.Hidden || card.CardData.Token)
        );
        game.Click("Close");

        game.OpenPanel("Card Collection");
        var selected = Cards().First(card => card.Owned);
        var instance = selected.CardInstanceId!;
        // The target is worked out before the click: with 10 points now, a gain of 3 must give
        // exactly 13.
        var xp = game.Profile.Cards[instance].Xp + 3;
        // The panel works on the card selected in the collection, so its Gain row is awaited only
        // after this call.
        collection.SelectCard(selected);
        game.UntilShown("Gain");
        game.Fill(Panels.FieldBeside("Gain"), "3");
        Press(game, "Gain", () => game.Profile.Cards[instance].Xp == xp);
        // The comparison is with the total after the gain, and it covers all cards in the profile,
        // not just the selected one.
        Press(game, "Max Out XP", () => game.Profile.Cards.Values.All(card => card.Xp > xp));
        game.UntilShown("Max Out XP");
        game.Click("Close");

        game.OpenPanel("Collection Level");
        var score = game.Profile.CollectionScore;
        game.Fill(Panels.FieldBeside("Change"), "12");
        Press(game, "Change", () => game.Profile.CollectionScore == score + 12);
        game.Click("Close");

        game.OpenPanel("Cosmetics");
        Press(game, "Unlock all cosmetics", () => game.Profile.Cosmetics.Contains("TI_BASE_AB_PLUS"));
        game.Click("Close");

        game.OpenPanel("Bundles");
        Press(game, "Max all cards", () => game.Profile.Cards[instance].Level > 6);

        // Reads the collection anew at each call, so that a condition polled by Press sees the
        // change it waits for.
        List<CardCollectionCardData> Cards() => collection.CollectionData.Current()!;
    }

    [Fact]
    public void TheShopDeckAndSeriesPanelsAct()
    {
        using var game = TestGame.AtHub(new() { Debug = true });
        var collection = game.Get<ICardCollectionService>();
        var localData = game.Get<ILocalGameDataService>();

        game.OpenPanel("Shop");
        Press(game, "Set all bundles available", () => game.Profile.Shop.EverythingAvailable);
        game.Click("Close");

        game.OpenPanel("Decks");
        // The message shows while no code has been entered, which tells that the panel is drawn
        // and its field can be found.
        game.UntilShown("Invalid Deck Code");
        var deck = new Deck { Name = "Pair", Cards = [new("Card_00001"), new("Card_00002")] };
        // The first field on screen is the menu's own search box, which OpenPanel fills; the
        // panel's field is the last.
        game.Fill(game.Application.Scenes.Persistent.FindAll<InputField>()[^1], deck.Encode());
        Press(game, "Copy Json Array", () => game.Platform.Clipboard == """["Card_00001", "Card_00002"]""");
        game.Click("Close");

        var user = game.PlayerId;
        game.OpenPanel("Collection Level");
        Press(game, "Remove Seen", () => !localData.HasSeenCollectionLevel(user, 0));
        game.Click("Close");

        game.OpenPanel("Bundles");
        Press(game, "Unlock hidden cards", () => game.Get<IMiscAccountDataService>().ShowHiddenCards);
        game.Fill(Panels.FieldBeside("Unlock Series"), "1");
        // Unlike the check after unlocking all cards, this one grants hidden cards no exemption;
        // only tokens may stay unowned.
        Press(
            game,
            "Unlock Series",
            () => collection.CollectionData.Current()!.All(card => card.Owned || card.CardData.Token)
        );
        // A wallet without this currency counts as 0, so the comparison also works when the
        // bundles bring the first of it.
        var gems = game.Profile.Wallet.GetValueOrDefault("GEMS");
        Press(game, "Unlock all bundles", () => game.Profile.Wallet.GetValueOrDefault("GEMS") > gems);
        game.Advance(2);
    }

    [Fact]
    public void TheTutorialIsSteppedThroughAndItsMatchPlayedAgain()
    {
        using var game = new TestGame(new() { Debug = true, Tutorial = true });
        game.SignIn();
        game.Click("Skip");
        game.UntilRoute(Routes.Match);
        game.UntilShown("Hold the");
        game.OpenPanel("FTUE");
        game.Click("Finish match and go to frontend");
        game.UntilRoute(Routes.Frontend);

        // The number in brackets is the stage's index: completing stage 0 must bring up stage 1,
        // whose step is then completed by itself.
        game.UntilSays("(0) welcome");
        game.Click("Complete Stage");
        game.UntilSays("(1) press_play");
        Press(game, "Complete Step", () => game.Profile.TutorialSteps.Contains("first_search"));

        game.Click("Play Match: first_match");
        game.UntilRoute(Routes.Match);
        game.UntilShown("Hold the");
    }

    [Fact]
    public void SeenCardsAreForgottenAndOneIsPresentedOnDemand()
    {
        using var game = TestGame.AtHub(new() { Debug = true });
        var accountData = game.Get<IMiscAccountDataService>();
        // The fixed seed makes the deal the same on each run, and without a mulligan the match
        // goes straight to the first turn.
        var match = game.StartMatch("""{ "seed": 7, "mulligan": false }""");
        // Marked as seen so that Clear All has something to remove. The last wait then shows that
        // presenting the card marks it once more.
        accountData.SeeCard("Card_00011");
        game.OpenPanel("FTUE");
        Press(game, "Clear All", () => !accountData.HasSeenCard("Card_00011"));
        game.Click("Show");
        game.Click("Close");

        match.Confirm();
        game.Until(() => match.Loader.neverBeforeSeenScreen!.Model is { Show: true });
        game.Until(() => accountData.HasSeenCard("Card_00011"));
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

        // Waiting for the rewards route first matters: the test starts at the hub, so a wait for
        // the hub alone could end before the sequence had begun.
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
        // The location is read from the running match once it asks for input, so it is the one
        // really played.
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
        // The panel lists speakers by id, so the button's caption is taken from the match's
        // dialogue system.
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

    /// <summary>
    /// The condition must be false before the click; if it already holds, the wait ends at once and
    /// proves nothing about the button.
    /// </summary>
    static void Press(TestGame game, string button, Func<bool> done)
    {
        game.Click(button);
        game.Until(done, what: $"the effect of {button}");
    }
}
