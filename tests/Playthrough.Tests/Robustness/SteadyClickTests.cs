/*
 * Clicks, or presses Enter, at a steady pace in one place, and checks that this moves the game on
 * without doing anything too soon to have been seen. Hover puts the pointer in place and ClickOn
 * repeats the click there until its condition holds. WatchUse measures in the meantime how long a
 * button could be used before each press took effect. Some tests also compare coins or card
 * levels, to catch what the clicks did by accident.
 */
using QuillmoorGames.Velk.Game.Navigation;
using QuillmoorGames.Velk.Game.UI.Controls;
using QuillmoorGames.Velk.Game.UI.Screens;

namespace QuillmoorGames.Velk.Playthrough.Tests;

/// <summary>Players who click on at one place get everywhere, and do nothing there that they cannot have seen.</summary>
public class SteadyClickTests
{
    [Theory]
    [InlineData(0.1)]
    [InlineData(0.3)]
    [InlineData(0.5)]
    public void AMatchIsPlayedToItsEndAndNoRoundEndsUnseen(double gap)
    {
        using var game = TestGame.AtHub();
        game.ExpectError("many diff sends");
        var match = game.StartMatch();
        var button = match.Screen.phaseControls!.endTurnButton!.button!;
        // Kept for comparison, as clicks that run on past the match could upgrade a card on the
        // way to the city.
        var levels = game.Profile.Cards.Values.Select(card => card.Level).ToList();
        var rounds = WatchUse(game, () => button.IsUsable && match is { Round: > 0, IsOver: false });
        game.Hover(button);

        game.ClickOn(gap, () => game.Route == Routes.Frontend, seconds: 200);

        Assert.True(rounds.Count > 3, $"Only {rounds.Count} rounds were played.");
        // Under 2 seconds a round would have ended unseen; over 6, the steady clicks would have
        // been held up too long.
        Assert.All(rounds, seconds => Assert.InRange(seconds, 2, 6));
        Assert.Equal(levels, game.Profile.Cards.Values.Select(card => card.Level));
    }

    [Theory]
    [InlineData(0.1)]
    [InlineData(0.4)]
    public void APackIsBoughtAndRevealedOnce(double gap)
    {
        using var game = TestGame.AtHub();
        game.ChangePlayer(player => player.Profile.Wallet["COINS"] = 2000);
        game.Click("Shop");
        game.UntilRoute(Routes.Shop);
        var offers = game.View<ShopScreenViewModel>().GetComponentsInChildren<ShopItemViewModel>();
        game.Click(offers.First(offer => offer.Model!.ShopItemId == "offer_card_pack").buyButton);
        game.Hover(game.BuyButton);

        // The same spot has to buy the pack, get through the reveal and then lead out of the shop.
        // Coins of 1600 show that one price of 400 was paid on the way.
        game.ClickOn(gap, () => game.Route == Routes.GachaRewards);
        game.ClickOn(gap, () => game.Route == Routes.Shop);
        game.ClickOn(gap, () => game.Route != Routes.Shop);

        Assert.Equal(1600, game.Profile.Wallet["COINS"]);
    }

    [Theory]
    [InlineData(0.1, false)]
    [InlineData(0.36, false)]
    [InlineData(0.36, true)]
    public void UpgradesAreBoughtNoFasterThanTheirPricesCanBeRead(double gap, bool byKey)
    {
        using var game = TestGame.AtHub(new() { Line = true });
        var id = game.Profile.Cards.Keys.First();
        game.ChangePlayer(player => (player.Profile.Wallet["COINS"], player.Profile.Cards[id].Xp) = (2000, 500));
        game.Open(Routes.CardInstance + id);
        game.Hover("Upgrade");
        game.ClickOn(gap, () => game.Profile.Cards[id].Level == 2);
        var button = game.View<UpgradeCardButtonViewModel>().button!;
        // Watched only from level 2 on, so the spells belong to the upgrades to levels 3 and 4.
        var offers = WatchUse(game, () => button.IsUsable);

        game.Line!.Delay = TimeSpan.FromSeconds(0.3);
        if (byKey)
            PressEnter();
        else
            game.ClickOn(gap, () => game.Profile.Cards[id].Level == 4, seconds: 60);

        game.Line.Delay = TimeSpan.Zero;
        game.Advance(2);
        Assert.All(offers, seconds => Assert.True(seconds > 2, $"Bought after {seconds} s."));

        void PressEnter()
        {
            for (var presses = 0; game.Profile.Cards[id].Level < 4; presses++)
            {
                // Sets the same limit of 60 seconds as the clicks have: at a gap of 0.36 it fails
                // at press 167.
                Assert.True(presses * gap < 60, "Enter buys nothing.");
                game.PressKey(Key.Enter);
                game.Advance(gap);
            }
        }
    }

    [Theory]
    [InlineData(0.1)]
    [InlineData(0.36)]
    public void TheSettingsAreSeenBeforeAClickQuitsTheGame(double gap)
    {
        using var game = TestGame.AtHub();
        game.PressKey(Key.Escape);
        game.UntilRoute(Routes.Settings);
        // This first visit only puts the pointer where the button will be when the settings open
        // again.
        game.Hover("Quit game");
        game.PressKey(Key.Escape);
        game.UntilRoute(Routes.Frontend);

        // The pointer has clicked nowhere near, but a key has put the button under it.
        game.PressKey(Key.Escape);
        game.Until(() => game.Shows("Quit game"));
        var opened = Time.Now;
        game.ClickOn(gap, () => game.Application.ExitRequest == ExitRequest.Quit);

        Assert.InRange(Time.Now - opened, 2, 6);
    }

    /// <summary>How long something had been usable each time that it stopped being so.</summary>
    static List<float> WatchUse(TestGame game, Func<bool> isUsable)
    {
        // The list is returned empty and fills as the game steps, so it must be read after the
        // play. Usable from 10 to 13.5 s adds 3.5; a spell still running is not in it.
        var (spells, since) = (new List<float>(), default(float?));
        game.Stepped += _ =>
        {
            var isOn = isUsable();
            if (!isOn && since is { } start)
                spells.Add(Time.Now - start);
            // The start of a spell is kept while it lasts and cleared when it ends, so that each
            // is added once.
            since = isOn ? since ?? Time.Now : null;
        };
        return spells;
    }
}
