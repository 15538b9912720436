/*
 * Checks how the upgrade button fills, when it is shown, and which link of a chronicle chain can
 * be bought. Most tests build a card, wrap it in a model and read the result, with no engine. The
 * animated one runs a real view and reads the fill from its material.
 */
using QuillmoorGames.Velk.Game.Cards;
using QuillmoorGames.Velk.Game.Frontend;
using QuillmoorGames.Velk.Game.UI.Controls;
using QuillmoorGames.Velk.Game.UI.Controls.Containers;

namespace QuillmoorGames.Velk.Game.Tests.Cards;

public sealed class CardUpgradeModelTests
{
    /// <summary>
    /// A gain from 40 to 120 out of 100 starts at 40/100 = 0.4 and stops at 1 rather than 1.2. With
    /// nothing required there is no ratio to take, and both ends count as full.
    /// </summary>
    [Theory]
    [InlineData(40, 120, 100, 0.4f, 1)]
    [InlineData(0, 0, 0, 1, 1)]
    public void TheButtonFillsFromTheExperienceBeforeAGain(int before, int after, int required, float from, float to)
    {
        var card = new CardInstanceView
        {
            UpgradeView = new() { Xp = after, RequiredXp = required },
        };

        var button = new UpgradeCardButtonModel(card, wallet: null, show: true, new() { InitialXp = before });

        Assert.Equal((from, to), (button.StartingFillAmount, button.FillAmount));
    }

    [Fact]
    public void TheButtonFillsUpWhenItAppearsAndWhenTheExperienceChanges()
    {
        using var engine = new TestEngine();
        var look = engine.Add(new ButtonVisual { baseButtonMaterial = new() });
        var button = engine.Add(new UpgradeCardButtonViewModel { buttonVis = look });

        // The calls share one button, so their order matters. The first fill runs from 0, and
        // repeating 40 keeps it still. Repeating 60 with a start of 40 does not replay the gain.
        // Clearing the model makes the next fill start from 0 again.
        Assert.Equal((0, 0.4f), Show(xp: 40));
        Assert.Equal((0.4f, 0.4f), Show(xp: 40));
        Assert.Equal((0.4f, 0.6f), Show(xp: 60, before: 40));
        Assert.Equal((0.6f, 0.6f), Show(xp: 60, before: 40));
        button.Model = null;
        Assert.Equal((0, 0.6f), Show(xp: 60));

        (float, float) Show(int xp, int? before = null)
        {
            button.Model = new()
            {
                StartingXp = before,
                CurrentXp = xp,
                RequiredXp = 100,
                ShowUpgradeButton = true,
            };
            // At 0.45 seconds the fill is still at its start, and one second later it has reached
            // its end, so the pair holds both.
            engine.Advance(0.45);
            var start = Fill();
            engine.Advance(1);
            return (start, Fill());
        }

        float Fill() => look.Material!.GetFloat(ButtonVisualBase.FillInput);
    }

    /// <summary>
    /// The finished card holds 40. A gain that ends on exactly 40 explains that total and shows the
    /// button, while 41 or no gain hides it.
    /// </summary>
    [Theory]
    [InlineData(null, false)]
    [InlineData(40, true)]
    [InlineData(41, false)]
    public void AFinishedCardShowsItsButtonOnlyForWhatItHasJustGained(int? after, bool shown)
    {
        var card = new CardInstanceView
        {
            UpgradeView = new() { Xp = 40, IsMax = true },
        };
        var gain = after is { } xp ? new CardXpGain { NextXp = xp } : null;

        Assert.Equal(shown, new UpgradeCardButtonModel(card, wallet: null, show: true, gain).ShowUpgradeButton);
    }

    /// <summary>
    /// A null means no copy of the card, so nothing is for sale, while an empty string is a copy
    /// that owns no links and may buy a. With all three owned, the list starts at the last index,
    /// 2.
    /// </summary>
    [Theory]
    [InlineData(null, "", 0)]
    [InlineData("", "a", 0)]
    [InlineData("a", "b", 1)]
    [InlineData("abc", "", 2)]
    public void OnlyTheNextLinkOfAChronicleChainIsForSale(string? owned, string forSale, int firstShown)
    {
        // The dictionary is filled as c, a, b, so the a, b, c expected below has to come from
        // Order.
        var card = new CardData
        {
            ChronicleUpgrades = new()
            {
                Upgrades = "cab".ToDictionary(id => $"{id}", _ => new ChronicleUpgradeDefinition()),
                Selection = new() { Type = ChronicleUpgradeSelectionType.Linear, Order = ["a", "b", "c"] },
            },
        };
        var copy = owned is null ? null : new CardInstanceView("A");
        foreach (var id in owned ?? "")
            copy!.ChronicleUpgradeState!.OwnedUpgrades[$"{id}"] = default!;

        var chain = new ChronicleUpgradeContainerModel(new(card, copy), null);

        Assert.Equal(["a", "b", "c"], chain.Models.Select(link => link.UpgradeIconId));
        Assert.Equal(
            forSale,
            string.Concat(chain.Models.Where(link => link.Purchasable).Select(link => link.UpgradeIconId))
        );
        Assert.Equal(firstShown, chain.StartingModelIndex);
    }
}
