/*
 * Exercises the trait test scene, where a tool panel plays single match events on the real match
 * screen. xUnit builds a new instance for each test, so the constructor opens a fresh scene, waits
 * until a hand is dealt and all is quiet, and only then starts to record. From then on, shown
 * gathers the states that the scene's match service publishes, and the tests compare their number
 * and content. Settle separates one action from the next, so that no effect or state spills over.
 */
using QuillmoorGames.Velk.Game.Match.State;
using QuillmoorGames.Velk.Game.Match.VFX.Selectors;
using QuillmoorGames.Velk.Game.Match.VFX.VfxPlayers;
using QuillmoorGames.Velk.Game.TraitTestScene;
using QuillmoorGames.Velk.Scenes;

namespace QuillmoorGames.Velk.Playthrough.Tests;

public sealed class TraitSceneTests : IDisposable
{
    /// <summary>
    /// Team 0, card 0: the card that starts in player_GruntMid.
    /// </summary>
    static readonly CharacterRef Own = new(0, 0);

    readonly TestGame game = new(new() { Scene = SceneNames.TraitTest, Tutorial = true });
    readonly List<GameState> shown = [];

    public TraitSceneTests()
    {
        game.UntilShown("Use ability");
        game.Until(() => game.Match.Loader.CurrentModel?.State.Teams[0].Hand.Count > 0);
        Settle();
        // Skip(1) drops the value handed over on subscription, so the list starts empty and holds
        // what comes after the setup.
        game.View<TraitTestSceneMatchService>().GameState.Skip(1).WhereNotNull().Subscribe(shown.Add);
    }

    TraitVisualTestTool Tool => game.View<TraitVisualTestTool>();

    public void Dispose() => game.Dispose();

    [Fact]
    public void EveryStepOfThePanelPlaysOnTheMatchScreen()
    {
        game.Screenshot("trait-panel");
        (string Step, int States, bool HasEffect)[] steps =
        [
            ("Turn down", 1, false),
            ("Turn up", 1, true),
            ("Trigger succeeds", 2, true),
            ("Trigger fails", 2, true),
            ("Use ability", 1, true),
            ("Start channelling", 1, true),
            ("Stop channelling", 1, false),
            ("Ability scores", 1, true),
            ("Seat scores", 1, true),
            ("Destroy", 2, true),
            ("Defeat", 2, true),
            ("Recall", 3, true),
            ("Draw", 3, false),
            ("Summon", 2, true),
            ("Transform", 2, true),
            ("Move", 2, true),
            ("Preview", 1, false),
            ("Replace its kind", 1, false),
            ("Remove its kind", 1, false),
        ];
        // The second value is how many states the step publishes. A false third value just skips
        // the wait for an effect; it does not claim that there is none.
        foreach (var (step, states, hasEffect) in steps)
        {
            shown.Clear();
            // Effects of earlier steps may still be in the scene, so only those missing from this
            // snapshot count as new.
            var before = Effects();
            game.Click(step);
            if (hasEffect)
                game.Until(() => Effects().Except(before).Any(), seconds: 3, $"an effect for {step}");
            Settle();
            // The step's name is put on both sides so that a failure tells which step it was.
            Assert.Equal((step, states), (step, shown.Count));
            game.Click("Show tools");
        }

        game.Click("Add to hand");
        game.Click("Show changes");
        Settle();
        Assert.Single(game.Match.Player.Hand);

        List<BaseMatchVfx> Effects() => game.Application.Scenes.FindAll<BaseMatchVfx>();
    }

    [Fact]
    public void ADestroyedCardComesBackAndASavedStateOutlastsAMove()
    {
        game.Click("Save state");
        game.UntilSays("Saved");
        var index = Tool.State.UpdateIndex;

        game.Run(Tool.PlayDestroy([Own]));
        // Two states under one update index: the first has card 0 in the dead pile, the second has
        // it back.
        Assert.Equal(
            [(index, true), (index, false)],
            shown.Select(state => (state.UpdateIndex, state.Teams[0].DeadPile is [0]))
        );
        Assert.Null(shown[0].Teams[0].GetCardSlotID(0));

        game.Run(Tool.PlayMoveBoardCard(Own, "Prince"));
        Settle();
        Assert.Equal(0, game.Match.Player.CardIn("Prince"));

        game.Click("Load state");
        Settle();
        Assert.Equal("player_GruntMid", game.Match.Player.GetCardSlotID(0));
    }

    [Fact]
    public void ADraggedCardShowsThePreviewAndThenGoesBackToTheHand()
    {
        game.Click("Preview");
        Settle();
        var card = game.Match.Player.Hand[0];

        // This first hover serves to learn where the seat is on screen. The pointer must then
        // return to the card before it presses.
        game.Hover(game.Match.Slot("Prince"));
        var seat = game.PointerPosition;
        game.Hover(game.Match.HandCard(card));
        game.Press();
        game.Glide(seat);
        // The preview must be caught before the pointer lifts. It appears at LieutenantRight
        // although the card is held over Prince.
        game.Until(() => game.Match.Model.FindSlot("LieutenantRight")?.PreVis is not null, seconds: 2);
        game.Lift();
        Settle();

        Assert.Contains(card, game.Match.Player.Hand);
    }

    [Fact]
    public void RemovingATemplateRenumbersWhatNamesTheLaterCards()
    {
        Tool.AddTemplate(new(Tool.CardData.Value["Card_00001"]));
        Tool.SetCardTemplate(0, 0, "Card_00001");
        Tool.SetCardTemplate(0, 4, "Card_00001");

        game.Run(Tool.RemoveTemplate("Card_00001"));
        Settle();

        // Changing the templates of cards 0 and 4 publishes nothing, so the removal's state is the
        // single one.
        var state = Assert.Single(shown);
        var player = state.Teams[0];
        // With cards 0 and 4 gone the later numbers close up: 1 becomes 0, 2 becomes 1, 3 becomes
        // 2 and 5 becomes 3. Hand, deck, the deployment offered and the conflict's characters must
        // all use the new numbers.
        Assert.Equal([0, 1], player.ActiveCardList.Order());
        Assert.Null(player.CardIn("player_GruntMid"));
        Assert.Equal([2, 3, 4], player.Hand);
        Assert.Equal([5], player.Deck);
        Assert.Equal(player.Hand, state.InputRequired!.Payloads[0].ChooseAction!.PossibleDeployment.Keys);
        Assert.Equal(player.CardIn("LieutenantRight"), state.ConflictStates[0].Characters[0].Card);
    }

    [Fact]
    public void EpicAndLegendaryCardsTakeALittleLongerToEnter()
    {
        var seconds = new[] { "Card_00001", "Card_00005", "Card_00007", "Card_00008" }.Select(Reveal).ToList();

        Assert.Equal(seconds[0], seconds[1]);
        Assert.InRange(seconds[2] - seconds[0], 0.1, 0.3);
        Assert.InRange(seconds[3] - seconds[0], 0.3, 0.5);

        double Reveal(string card)
        {
            Tool.AddTemplate(new(Tool.CardData.Value[card]));
            Tool.SetCardTemplate(0, 0, card);
            game.Run(Tool.RevealCard(0, 0, show: false));
            Settle();
            // The reveal is started but not yet run to its end, because the entrance effect exists
            // only while it plays. Its duration is read first and the task finished afterwards.
            var revealed = Tool.RevealCard(0, 0, show: true);
            game.Until(() => Entrance() is not null, seconds: 3);
            var length = Entrance()!.Duration;
            game.Run(revealed);
            Settle();
            return length;
        }

        // Null until the effect appears. Two at once would throw, which is why Reveal settles
        // before it returns.
        TimelinePlayer? Entrance() =>
            game.Application.Scenes.FindAll<CardRevealVfxSelector>().SingleOrDefault()?.PlayableDirector;
    }

    /// <summary>
    /// The five steps let a new action reach the loader, which might otherwise still count as idle.
    /// The two seconds at the end let effects run out.
    /// </summary>
    void Settle()
    {
        game.Step(5);
        game.Until(() => game.Match.Loader.IsIdle);
        game.Advance(2);
    }
}
