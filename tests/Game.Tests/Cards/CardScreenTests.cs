/*
 * Tests the screens that show cards at full size, reveal rewards, sum up a pack, list decks and
 * explain lore facts. Each test builds a screen from its template in the studio, starts it with a
 * model and then drives it with clicks, presses and engine time. Many keep the task that a
 * transition returns, look at a moment in the middle, and then run the task to its end for the
 * final state. Sounds and callbacks are gathered in lists or counters, so that their order and
 * number can be checked too.
 */
using QuillmoorGames.Velk.Game.Cards;
using QuillmoorGames.Velk.Game.LiveAssets;
using QuillmoorGames.Velk.Game.Localisation.Server;
using QuillmoorGames.Velk.Game.Match.State;
using QuillmoorGames.Velk.Game.Rewards;
using QuillmoorGames.Velk.Game.Tests.Looks;
using QuillmoorGames.Velk.Game.Tests.Match.State;
using QuillmoorGames.Velk.Game.UI.Controls;
using QuillmoorGames.Velk.Game.UI.Screens;
using QuillmoorGames.Velk.Scenes;
using static QuillmoorGames.Velk.Scenes.Kit;

namespace QuillmoorGames.Velk.Game.Tests.Cards;

public sealed class CardScreenTests
{
    [Fact]
    public void ALargeCardTurnsByDraggingSettlesAndClosesOnAClick()
    {
        using var engine = Studio.OpenWithServices();
        var control = engine.Add(FullscreenCards.Control());
        var closes = 0;
        control.Model = new(
            new CardCollectionCardData(engine.Card(24), new("Card_00024")),
            false,
            CardCollectionFullScreenMode.Card
        )
        {
            OnClosePressed = () => closes++,
        };
        engine.Run(control.ShowAnim(true));
        engine.Photograph("fullscreen");

        var turned = control.DragRotator!.rotatingObject!;
        // A drag must not count as a click, so the card is still open afterwards. Three seconds
        // let it settle with either side square to the viewer, hence the absolute value.
        engine.DragBy("Card", new(380, 0));
        engine.Advance(3);
        Assert.Equal(0, closes);
        Assert.Equal(1, MathF.Abs(turned.Forward.Z), 0.001f);

        engine.Click("Card");
        Assert.Equal(1, closes);
        Assert.False(control.root!.ActiveSelf);
    }

    [Fact]
    public void ShowingAgainWhileHidingLeavesTheCardShown()
    {
        using var engine = Studio.OpenWithServices();
        var control = engine.Add(FullscreenCards.Control());
        control.Model = new(engine.Card(3), VariantData.None, 1);
        control.Show(true);

        // Hiding is left unfinished after two frames, so that showing has to take over from it.
        var hiding = control.ShowAnim(false);
        engine.Step(2);
        var showing = control.ShowAnim(true);

        // The overtaken task completes normally and is not cancelled, so its caller can go on,
        // while Animating stays true for the second one. If the hiding still ran its last steps,
        // it would switch the root off or leave the card shrunk.
        Assert.True(hiding.IsCompletedSuccessfully && control.Animating);
        engine.Run(showing);
        Assert.True(control.root!.ActiveSelf);
        Assert.Equal(Vector3.One, control.FullCard!.Transform.LocalScale);
    }

    /// <summary>
    /// After 0.8 seconds the old card is still shown, nothing is applied and input is blocked. By
    /// the end the card is at level 4, the response has been applied exactly once and input is free
    /// again.
    /// </summary>
    [Fact]
    public void AnUpgradeChangesTheCardAndAppliesTheResponseOnceMidway()
    {
        using var engine = Studio.OpenWithServices();
        var control = engine.Add(FullscreenCards.Control());
        var owned = new CardInstanceView("Card_00016")
        {
            UpgradeView = new() { Level = 3, CollectionScoreIncrease = 4 },
        };
        control.Model = new(
            new CardCollectionCardData(engine.Card(16), owned),
            false,
            CardCollectionFullScreenMode.Upgrade
        );
        control.Show(true);
        var applied = 0;

        // The task is kept and not run to its end yet, so that the state at 0.8 seconds can be
        // checked.
        var upgrade = control.UpgradeCardVisuals(
            new()
            {
                StartCardModel = control.Model.FullCardModel!,
                EndCardModel = engine.FullCard(16, level: 4, CardLocationType.Fullscreen),
                ApplyServerResponse = () => applied++,
            }
        );
        engine.Advance(0.8f);
        Assert.Equal((0, 3, true), (applied, control.FullCard!.Model!.CardLevel, control.inputBlocker!.ActiveSelf));
        engine.Photograph("upgrade", after: 0.62f);
        engine.Run(upgrade);

        Assert.Equal((1, 4, false), (applied, control.FullCard.Model.CardLevel, control.inputBlocker.ActiveSelf));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void AnOpponentsObscuredCardGivesNothingAway(bool hidden)
    {
        using var engine = Studio.OpenWithServices();
        var screen = engine.Add(FullscreenCards.Match.Build());
        // Searches replayed match states for the first revealed card of the second team. The
        // sequence is lazy, so no models are built beyond the one that holds it. A revealed card
        // is needed because its name would otherwise be shown, which makes the hidden case
        // meaningful.
        var card = ServerStateTests
            .Rebuild(seed: 0)
            .Where(state => state.SetupFinished)
            .SelectMany(state =>
                new GameModel(state, null, 0, 1, "match", new(), null, engine.Get<ICardDataService>(), false, null)
                    .Teams[1]
                    .Cards
            )
            .First(card => card.State.Revealed);
        // The value is set in both cases, so the same card is tested with and without it.
        card.State.IsObscured = new() { Value = hidden };

        engine.Run(screen.TransitionToModel(new(card) { Show = true }));
        engine.Photograph(hidden ? "match-hidden" : "match");

        // Each check compares with the flag itself, so the open card must show its name and rarity
        // just as surely as the hidden one must not.
        Assert.Equal(hidden, engine.Shows("keeps this card hidden"));
        Assert.Equal(hidden, screen.fullscreenControl.FullCard!.GetCardBase()!.nameText!.GetText()!.Text == "");
        Assert.Equal(hidden, screen.fullscreenControl.cardRarityText!.text!.Text == "Hidden");
    }

    [Fact]
    public void AFirstSightNamesTheClanAndClearsItsObjectAway()
    {
        using var engine = Studio.OpenWithServices();
        var screen = engine.Add(FullscreenCards.FirstSight.Build());
        // Builds a new model on each call, with an end time 5 seconds from then. Showing and
        // hiding therefore use separate models that differ in Show.
        NeverBeforeSeenFullscreenModel Model(bool show) =>
            new(engine.Card(46), Time.LocalNow.AddSeconds(5), TimeSpan.FromSeconds(5)) { Show = show };

        engine.Run(screen.TransitionToModel(Model(show: true)));
        engine.Photograph("first-sight");
        Assert.True(engine.Shows("From clan Tide, and not yet yours"));

        engine.Run(screen.TransitionToModel(Model(show: false)));
        // Hiding must remove the object that showing put under this root, or it would still be
        // there for the next card.
        Assert.Empty(screen.timelineObjectRoot!.Children);
    }

    /// <summary>
    /// The first press comes as soon as the transition has begun and must not be saved up. After
    /// both photographs the reveal is still waiting, and only the second press lets the card move
    /// to its end position and clears the particles away.
    /// </summary>
    [Fact]
    public void ARevealedCardWaitsForAPressMadeAfterItsReveal()
    {
        using var engine = Studio.OpenWithServices();
        var stage = Reveals.Card.Build();
        engine.Add(Layer(Layers.Screen, Backdrop(), Portrait(stage)));
        // A Subject passes a value only to those subscribed at that moment, so a press made too
        // early is lost unless the stage listens too soon.
        var presses = new Subject<Unit>();

        var reveal = stage.TransitionToModel(
            new(1, Reward(engine, 32), soleReward: false, hasNextReward: true) { NextAnimationTrigger = presses }
        );
        presses.OnNext(default);
        engine.Photograph("reveal-flip", after: 0.85f);
        engine.Photograph("reveal");
        Assert.False(reveal.IsCompleted);

        presses.OnNext(default);
        engine.Run(reveal);
        Assert.Equal(stage.endTransform.Position.X, stage.rewardGachaCard.Transform.Position.X, 0.01f);
        Assert.Empty(stage.heraldTimeline!.GetComponentsInChildren<ParticleSystem>());
    }

    /// <summary>
    /// One stage shows all three cards, with the legendary one in the middle, so anything it left
    /// behind would show up in the round for the common card.
    /// </summary>
    [Fact]
    public void OnlyALegendaryCardIsCalledOutByItsNameAndItsClansTune()
    {
        using var engine = Studio.OpenWithServices();
        var stage = Reveals.Card.Build();
        engine.Add(Layer(Layers.Screen, Backdrop(), Portrait(stage)));
        var presses = new Subject<Unit>();
        List<SoundEvent> heard = [];
        using var listening = SoundEngine.Current.Posted.Subscribe(heard.Add);
        foreach (var (card, rarity) in new[] { (30, "Rare"), (32, "Legendary"), (28, "Common") })
        {
            var reveal = stage.TransitionToModel(
                new(1, Reward(engine, card), soleReward: false, hasNextReward: true) { NextAnimationTrigger = presses }
            );
            engine.Advance(4);
            var isLegendary = rarity == "Legendary";
            Assert.True(engine.Shows(rarity));
            // The name on the card itself counts once. The legendary call-out shows it a second
            // time.
            Assert.Equal(isLegendary ? 2 : 1, Sight.VisibleTexts().Count(text => text == NameOf(stage)));
            // Remove reports whether the tune was heard and also takes it off the list, so a tune
            // from this round can't satisfy the check in a later one.
            Assert.Equal(isLegendary, heard.Remove(Sounds.ClanTunes.GetDataForId(engine.Card(card).Clan)!));
            presses.OnNext(default);
            engine.Run(reveal);
            // Passing on any of the cards posts this sound, whether or not a tune was played for
            // it.
            Assert.True(heard.Remove(Sounds.NothingNears));
        }

        // Reads the name as it appears on the stage's present card, so it can be compared with the
        // visible texts.
        static string NameOf(GachaCardRewardViewModel stage) =>
            Sight.TextOf(stage.rewardGachaCard.fullCard!.GetCardBase()!.nameText!.GetText()!);
    }

    [Fact]
    public void ALegendaryCardThatIsPassedQuicklyLeavesNoTuneBehind()
    {
        using var engine = Studio.OpenWithServices();
        var stage = Reveals.Card.Build();
        engine.Add(stage);
        List<SoundEvent> heard = [];
        using var listening = SoundEngine.Current.Posted.Subscribe(heard.Add);
        var presses = new Subject<Unit>();
        var reveal = stage.TransitionToModel(
            new(0, Reward(engine, 32), soleReward: false, hasNextReward: true) { NextAnimationTrigger = presses }
        );

        // The press comes 2.8 seconds in, soon after the card has turned over. A tune that was
        // started or still due must not follow it, so the closing sound has to be the last one
        // heard.
        engine.Advance(2.8f);
        presses.OnNext(default);
        engine.Run(reveal);

        Assert.Equal(Sounds.NothingNears, heard[^1]);
    }

    /// <summary>
    /// The time is when the card turns over, and it grows with the rarity to make room for the
    /// announcement. The common card has none, so its list is empty and only the flip is heard
    /// first.
    /// </summary>
    [Theory]
    [InlineData(28, 0.6f)]
    [InlineData(30, 0.85f, "PLAY_GACHA_RARE_NEARS")]
    [InlineData(31, 1.1f, "PLAY_GACHA_EPIC_NEARS")]
    [InlineData(32, 1.6f, "PLAY_GACHA_LEGENDARY_NEARS")]
    public void ARareCardIsAnnouncedBeforeItTurnsOver(int card, float revealedAfter, params string[] announcement)
    {
        using var engine = Studio.OpenWithServices();
        var stage = Reveals.Card.Build();
        engine.Add(Layer(Layers.Screen, Backdrop(), Portrait(stage)));
        List<string> heard = [];
        using var listening = SoundEngine.Current.Posted.Subscribe(sound => heard.Add(sound.Name));
        // The task is not awaited, because the checks fall before and just after the turn and no
        // press ever comes to end the reveal.
        stage.TransitionToModel(new(0, Reward(engine, card), soleReward: true, hasNextReward: false)).Forget();

        // Stops a tenth of a second before the turn. For card 28 that is at 0.5 seconds. The
        // photograph then moves 0.2 seconds on, to 0.7, when the sound for the card's rarity must
        // be the latest.
        engine.Advance(revealedAfter - 0.1f);
        Assert.Equal([Sounds.CardFlip.Name, .. announcement], heard);
        engine.Photograph($"announced-{card}", after: 0.2f);
        Assert.Equal(heard[^1], Sounds.PackReveals.GetDataForId(engine.Card(card).Rarity)!.Name);
    }

    [Fact]
    public void ASpecialEditionOfACommonCardGlitters()
    {
        using var engine = Studio.OpenWithServices();
        var stage = Reveals.Card.Build();
        engine.Add(stage);
        var (card, cards) = (engine.Card(27), engine.Get<ICardDataService>());
        // The second argument names the variant after the card's id, as in
        // "Card_00027:Variant_Festival". That makes this common card a special edition.
        SingleRewardData edition = new(card, new($"{card.Id}:Variant_Festival"), 1, cards);
        List<SoundEvent> heard = [];
        using var listening = SoundEngine.Current.Posted.Subscribe(heard.Add);
        stage.TransitionToModel(new(0, edition, soleReward: true, hasNextReward: false)).Forget();

        engine.Advance(1);
        // The edition adds its sound after the usual reveal. There is no announcement between the
        // flip and the reveal, since the card is still common.
        Assert.Equal([Sounds.CardFlip, Sounds.PackReveal, Sounds.PackEdition], heard);
    }

    /// <summary>
    /// The count runs through the whole pack and is not reset by the cards in between: the fourth
    /// card is the first encore and the seventh is the second. The first card that could start a
    /// count gets 0 itself.
    /// </summary>
    [Fact]
    public void EachFurtherCardOfTheHighestRaritiesIsAnEncore()
    {
        using var engine = Studio.OpenWithServices();
        GachaRewardsScreenModel pack = new(
            new[] { 32, 30, 31, 24, 22, 20, 16, 28 }.Select(card => Reward(engine, card))
        );
        Assert.Equal([0, 0, 0, 1, 0, 0, 2, 0], pack.GachaRewards.Select((_, index) => pack.EncoreOf(index)));
    }

    [Fact]
    public void ARevealReplacesTheElementsThatALastRewardLeft()
    {
        using var engine = Studio.OpenWithServices();
        var stage = Reveals.Asset.Build();
        engine.Add(Layer(Layers.Screen, Backdrop(), Portrait(stage)));
        engine.Run(
            stage.TransitionToModel(new(new SingleRewardData("COINS", 250, RewardType.Currency), hasNextReward: false))
        );
        engine.Photograph("asset", after: 0.4f);
        // Single also proves that the first reward left exactly one child here, which the next
        // reveal has to replace.
        var leftover = stage.rewardTypeElementsContainer!.Children.Single();

        // The ids run from Card_00006 to Card_00048 in steps of six, and the two asset types
        // alternate so that the group is mixed.
        List<RewardVisualModel> group =
        [
            .. Enumerable
                .Range(1, 8)
                .Select(i => new RewardVisualModel(
                    $"Card_{i * 6:00000}",
                    i % 2 == 0 ? AssetType.Character : AssetType.SpecificCardExperience
                )),
        ];
        engine.Run(stage.TransitionToModel(new(group)));
        engine.Photograph("assets");

        // Single throws if the old child is still there beside the new one, and NotSame fails if
        // the old one was kept alone.
        Assert.NotSame(leftover, stage.rewardTypeElementsContainer.Children.Single());
    }

    [Fact]
    public void ASummaryDealsFaceDownAndThenTurnsEveryCardOver()
    {
        using var engine = Studio.OpenWithServices();
        var summary = SpareCards.PackSummary.Build();
        engine.Add(WidePage(summary.Grow()));
        // The query is evaluated anew each time it is read, so the same function gives the state
        // during the dealing and after it.
        IEnumerable<bool> FaceUp() =>
            summary.ActiveViewModels.Select(tile => tile.FullCardViewModel!.Transform.Forward.Z > 0);

        var dealing = summary.TransitionToModel(new(Enumerable.Range(4, 5).Select(number => Reward(engine, number))));
        // At 0.9 seconds the tiles must still lie face down. The turning belongs to the rest of
        // the same transition, so running it to its end leaves them all face up.
        engine.Advance(0.9f);
        Assert.DoesNotContain(true, FaceUp());
        engine.Run(dealing);

        Assert.DoesNotContain(false, FaceUp());
        engine.Photograph("summary");
    }

    /// <summary>
    /// Selecting and opening the menu start with the same press, so a hold must not select as well.
    /// The third deck records "chosen by a hold" if that happens, and the expected list leaves no
    /// room for it.
    /// </summary>
    [Fact]
    public void ADeckBoxIsChosenByAClickAndCopiedFromItsMenu()
    {
        using var engine = Studio.OpenWithServices();
        var list = DeckBoxes.List.Build();
        engine.Add(WidePage(list));
        List<string> done = [];
        list.Model = new([
            new()
            {
                DeckName = "Forge and Fury",
                Valid = true,
                Selected = true,
                OnDeckSelected = () => done.Add("chosen"),
            },
            new() { DeckName = "Half built" },
            new()
            {
                Valid = true,
                OnDeckSelected = () => done.Add("chosen by a hold"),
                OnDeckClonePressed = () => done.Add("copied"),
            },
            new() { IsEmptySlot = true },
        ]);
        engine.Advance(1);

        engine.Click(list.ActiveViewModels[0]);
        // The hold on the third box opens the menu that the click on "Copy" needs, so the order of
        // these steps matters.
        engine.Hold(list.ActiveViewModels[2], 0.6);
        engine.Photograph("decks");
        engine.Click("Copy");

        Assert.Equal(["chosen", "copied"], done);
    }

    /// <summary>
    /// The raw value is not what is shown: the clan "ember" appears as "Ember" and generation "1"
    /// as "Founder". The click has to land on the shown text.
    /// </summary>
    [Theory]
    [InlineData(CardAttributeType.Clan, "ember", "Ember", "Smiths and brawlers.")]
    [InlineData(CardAttributeType.Generation, "1", "Founder", "How many generations")]
    public void ALoreFactExplainsItselfOnAClick(CardAttributeType type, string value, string shown, string explanation)
    {
        using var engine = Studio.OpenWithServices();
        var fact = CardLabels.Attribute.Build();
        engine.Add(WidePage(Spacer(), Row(fact)));
        fact.Model = new(type, value);

        engine.Click(shown);

        // The explanation may take some frames to appear, so the test waits for it.
        engine.UntilShown(explanation);
    }

    /// <summary>
    /// Makes a reward of one copy of the numbered card. The card is localised first, so that the
    /// screens show its name, and the null means that no particular variant is asked for.
    /// </summary>
    static SingleRewardData Reward(TestEngine engine, int number) =>
        new(
            engine.Get<IServerLocalisationService>().LocaliseCard(engine.Card(number)),
            null,
            1,
            engine.Get<ICardDataService>()
        );
}
