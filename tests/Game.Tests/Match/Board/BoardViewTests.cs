/*
 * Drives the board's views through a BoardTable and checks what they show once the engine has
 * moved on. Most tests put a recorded GameState on the table with Show, reach into a view, set its
 * Model or start TransitionToModel, and then move time by hand. Step, Advance, Run and Until are
 * what make animations progress, so an assertion placed before one of them sees the view in
 * mid-change. The recorded states are shared by the whole class, while the table belongs to one
 * test.
 */
using QuillmoorGames.Velk.Game.Cards;
using QuillmoorGames.Velk.Game.Match.Controls;
using QuillmoorGames.Velk.Game.Match.HandDrawn;
using QuillmoorGames.Velk.Game.Match.State;
using QuillmoorGames.Velk.Game.Match.VFX;
using QuillmoorGames.Velk.Game.Tests.Match.State;
using QuillmoorGames.Velk.Game.UI.Controls;
using QuillmoorGames.Velk.Scenes;

namespace QuillmoorGames.Velk.Game.Tests.Match.Board;

public sealed class BoardViewTests : IDisposable
{
    /// <summary>
    /// Built once and shared by the tests, so a test that needs a different state changes a Clone
    /// and leaves these objects as they are.
    /// </summary>
    static readonly List<GameState> States = ServerStateTests.Rebuild(2);

    /// <summary>
    /// xUnit constructs the class anew for each test case, so each case gets its own table, and
    /// Dispose takes it down afterwards.
    /// </summary>
    readonly BoardTable table = new(withEffects: false);

    /// <summary>
    /// Finds the same shared object on each call: the first state in the Turns phase where every
    /// team has an active card. First throws if the recorded match has no such state.
    /// </summary>
    static GameState MidGame =>
        States.First(state =>
            state.Phase == GamePhase.Turns && state.Teams.TrueForAll(team => team.ActiveCardList.Count > 0)
        );

    public void Dispose() => table.Dispose();

    [Fact]
    public void AGlowThatIsWantedAgainSurvivesItsCancelledFade()
    {
        table.Show(MidGame);
        var preview = table.Screen.slotGrid!.GetSlot("Prince")!.GetSlot().preVisViewModel!;

        // The null in the middle starts a fade-out, and the second Positive arrives three steps
        // later, before the fade is assumed to be over. A fade that went on regardless would hide
        // the glow that is wanted again.
        foreach (var type in new PreVisVfxType?[] { PreVisVfxType.Positive, null, PreVisVfxType.Positive })
        {
            preview.Model = new() { VfxType = type, SourceSlotId = "nowhere" };
            table.Engine.Step(3);
        }
        // Leaves time for a leftover fade to finish; without this the check could pass before the
        // glow was wrongly switched off.
        table.Engine.Advance(1);

        Assert.Equal(
            [PreVisVfxType.Positive],
            preview.vfxEntries.Where(entry => entry.MeshRenderer.IsActiveAndEnabled).Select(entry => entry.VfxType)
        );
    }

    [Fact]
    public void ACardsOverlayFadesInAndOut()
    {
        table.Show(MidGame);
        var view = table.Screen.boardCards!.GetCards().Values.First(card => card.Model!.IsPlayerCard);
        var overlay = view.playerPendingOverlay!;
        table.Engine.Advance(1);

        // Tuple members are evaluated from left to right, so this reads the overlay before
        // anything is asked of it, then fades it in, then out. Changing their order changes the
        // test.
        Assert.Equal((false, true, true), (overlay.ActiveSelf, FadesWhen(shown: true), FadesWhen(shown: false)));
        Assert.False(overlay.ActiveSelf);

        bool FadesWhen(bool shown)
        {
            // Builds a fresh model from the card's state in the current game, so that
            // ShowPendingOverlay is the one thing the test sets itself.
            var card = table.Game.Teams[view.Model!.TeamIndex].Cards[view.Model.CardIndex];
            view.Model = new(card) { ShowPendingOverlay = shown };
            table.Engine.Advance(0.25);
            // Read 0.25 into the fade, when the opacity must be between 0.2 and 0.8 in either
            // direction. An overlay that jumped straight to its end value would give 0 or 1 and
            // fail. The further 0.3 lets the fade finish before the next one starts.
            var halfway = overlay.GetComponent<Renderer>()!.Material.GetFloat(Material.OpacityInput);
            table.Engine.Advance(0.3);
            return halfway is > 0.2f and < 0.8f;
        }
    }

    /// <summary>
    /// A winner of 0 lights the player's cards and 1 the rival's, while -1 names neither team and
    /// leaves both sides lit.
    /// </summary>
    [Theory]
    [InlineData(0, true, false)]
    [InlineData(1, false, true)]
    [InlineData(-1, true, true)]
    public void AfterTheMatchTheWinnersCardsLieInTheLight(int winner, bool playersLit, bool rivalsLit)
    {
        // Cloned because MidGame hands out the shared state, and an EndState set on that would
        // leak into the other tests.
        var end = MidGame.Clone();
        end.EndState = new() { WinningTeam = winner, Dismissed = true };

        // The running match is shown first, so the light has to change on cards that are already
        // lying on the board.
        table.Show(MidGame);
        table.Show(end);
        table.Engine.Advance(1);
        table.Engine.Screenshot($"board-after-{winner}");

        var cards = table.Screen.boardCards!.GetCards().Values;
        Assert.All(
            cards,
            card =>
            {
                var isLit = card.Model!.IsPlayerCard ? playersLit : rivalsLit;
                // Compares both objects at once: exactly one of light and shade may be active on
                // each card.
                Assert.Equal((isLit, !isLit), (card.light!.ActiveSelf, card.shade!.ActiveSelf));
            }
        );
    }

    [Fact]
    public void AModelThatAnEffectMadeCurrentKeepsItsCallbacks()
    {
        table.Show(MidGame);
        var view = table.Screen.boardCards!.GetCards().Values.First();
        var old = view.Model!;
        // An empty callback is enough, since it is not null and the last assertion can therefore
        // tell that the transition cleared it.
        old.ShowDetail = () => { };
        var next = new BoardCardModel(table.Game.Teams[old.TeamIndex].Cards[old.CardIndex])
        {
            IsAttacking = true,
            ShowDetail = () => { },
        };

        var transition = view.TransitionToModel(next);
        // The transition must still be under way here, or the next call would not be making the
        // model current in the middle of it.
        Assert.False(transition.IsCompleted);
        // Makes next the current model early, as an effect would. When the transition then
        // completes, it must clear the callbacks of the old model and not those of the one that is
        // now current.
        view.UpdateToNextModel();
        table.Engine.Run(transition);

        Assert.NotNull(next.ShowDetail);
        Assert.Null(old.ShowDetail);
    }

    [Fact]
    public void AFigureThatChangesBackBeforeTheQueuePlaysEndsWhereItBegan()
    {
        table.Show(MidGame);
        var power = table.Screen.boardCards!.GetCards().Values.First().FullCard!.GetCardBase()!.PowerStat!;
        power.Model = new(5);

        // Both changes, 5 to 7 and 7 to 5, are handed over before the director plays its graph.
        // The number must end at 5, the last one asked for, and not stay at 7.
        table.Engine.Run(power.TransitionToModel(new(7)));
        table.Engine.Run(power.TransitionToModel(new(5)));
        table.Engine.Run(table.Scene.Container.Resolve<IScenePlayableDirector>().PlayGraph());

        Assert.Equal(5, power.GetCurrentNumber());
    }

    [Fact]
    public void OnlyCardsDrawnFaceUpCountAsSeen()
    {
        table.Show(States[0]);
        table.Show(States.First(state => state.Phase == GamePhase.Turns));

        // The cards that have joined the player's hand since the first state. Those held from the
        // start are left out, as they were not drawn between the two states shown.
        var dealt = table.Game.PlayerTeam.Hand.Where(card => !States[0].Teams[0].Hand.Contains(card.CardIndex));
        var seen = Stub.For(table.FirstSight)
            .CallsTo(nameof(INeverBeforeSeenService.RegisterCardAsSeen))
            .Select(call => call[0]);
        // Guards the comparison below, which two empty sequences would pass. That comparison also
        // covers order, and a card registered for the rival would make it fail.
        Assert.NotEmpty(seen);
        Assert.Equal(dealt.Select(card => card.State.Id), seen);
    }

    [Fact]
    public void ADiscardedCardIsSeenUntilItHasLeftAndDoesNotCarryOffTheNextOneDrawn()
    {
        var hand = table.Screen.playerHand!;
        hand.Model = Hand(0, 1);
        var view = hand.GetHandCard(new(0, 1))!;

        // Card 1 leaves the hand. Its view must still be active 0.1 into the transition, because
        // the player should see it go.
        var discarding = hand.TransitionToModel(Hand(0));
        table.Engine.Advance(0.1);
        Assert.True(view.IsActiveAndEnabled);
        table.Engine.Run(discarding);
        hand.Model = Hand(0, 2);
        // Gives any movement left over from the discard time to show itself, by carrying off the
        // view that now belongs to card 2.
        table.Engine.Advance(1);

        // Card 2 must have received the very view that card 1 gave up, otherwise the position
        // check below would say nothing about reuse. Its place is index 1 in a hand of two.
        Assert.Same(view, hand.GetHandCard(new(0, 2)));
        Assert.Equal(hand.PoseAt(1, 2).Position, view.Transform.LocalPosition);

        static HandCardsContainerModel Hand(params int[] cards) =>
            new()
            {
                Phase = GamePhase.Turns,
                CardModels =
                [
                    .. cards.Select(card => new HandCardsContainerModel.Card("", HandCardViewModel.Sample(card))),
                ],
            };
    }

    /// <summary>
    /// The hand spans 0 to 40. Seven cards keep the scale 1.25, and a centred row whose first card
    /// is at 4.1 has its last at 35.9. Nine cards do not fit at that scale, so they shrink to
    /// 1.0482 and start nearer the edge, at 2.2464.
    /// </summary>
    [Theory]
    [InlineData(7, 1.25f, 4.1f)]
    [InlineData(9, 1.0482f, 2.2464f)]
    public void AHandIsCentredWhileItFitsAndShrinksWhenItDoesNot(int cards, float scale, float firstX)
    {
        var hand = table.Screen.playerHand!;
        // Without a positioner, the span is decided by the two positions set on the next line.
        hand.playerHandCardsPositioner = null;
        (hand.handStart.Position, hand.handEnd.Position) = (Vector3.Zero, Vector3.Right * 40);

        var pose = hand.PoseAt(0, cards);

        Assert.Equal(scale, pose.Scale.X, 3);
        Assert.Equal(firstX, pose.Position.X, 3);
    }

    [Fact]
    public void TheHandSpreadsInAWideWindowAndReturnsToItsPlacesInATallOne()
    {
        var hand = table.Screen.playerHand!;
        hand.Model = HandCardsContainerViewModel.StaticTestData["Full hand"];
        table.Engine.Step(3);
        // Taken at the table's initial window size, where the full hand must already be squeezed
        // below the scale of 1.25. The last resize has to bring back exactly these places.
        var crowded = Places();
        Resize(1600, 900);
        var wide = Places();
        Resize(540, 960);

        Assert.Equal(crowded, Places());
        Assert.All(crowded, card => Assert.True(card.Scale < 1.25f));
        Assert.All(wide, card => Assert.Equal(1.25f, card.Scale, 3));
        // Places lists the cards by their index in the hand, so equality with the list sorted by X
        // means that they lie from left to right in hand order.
        Assert.Equal(wide.OrderBy(card => card.X), wide);

        void Resize(int width, int height)
        {
            table.Engine.Platform.Size = new(width, height);
            table.Engine.Step(3);
        }

        List<(float X, float Scale)> Places() =>
            [
                .. hand
                    .SpawnedCards.OrderBy(card => card.IndexInHand)
                    .Select(card => (MathF.Round(card.Transform.Position.X, 3), card.Transform.LocalScale.X)),
            ];
    }

    [Fact]
    public void AHandThatATimelineMovesStaysBetweenItsMarksOnScreen()
    {
        table.Show(MidGame);
        var hand = table.Screen.playerHand!;
        var camera = hand.worldCamera!;
        var plane = table.Engine.Add(new SceneObject("Plane")).Transform;
        plane.SetPositionAndRotation(hand.handStart.Position, Quaternion.LookRotation(Vector3.Down, Vector3.Forward));
        // The marks sit at 50% and 90% of the screen's width. The positioner has to carry them
        // over to handStart and handEnd on the plane, which is seen at an angle, so the comparison
        // is made in screen coordinates.
        var marks = hand.playerHandCardsPositioner = new()
        {
            leftPosition = MarkAt(0.5f),
            rightPosition = MarkAt(0.9f),
            canvasRectTransform = plane,
            handStart = hand.handStart,
            handEnd = hand.handEnd,
            cam = camera,
        };
        var track = new HandDrawnTrack { Binding = hand }.With(new HandDrawnPlayableAsset { Duration = 1 });

        table.Engine.Add(new TimelinePlayer([track])).Play();
        // The hand is moved while the track plays, so the timeline needs to run into its clip
        // before positions are read.
        table.Engine.Step(2);

        Assert.Equal(ScreenX(marks.leftPosition), ScreenX(hand.handStart), 0.1f);
        Assert.All(
            hand.SpawnedCards,
            card => Assert.InRange(ScreenX(card.Transform), ScreenX(marks.leftPosition), ScreenX(marks.rightPosition))
        );

        float ScreenX(Transform point) => camera.WorldToScreenPoint(point.Position).X;

        RectTransform MarkAt(float across)
        {
            var mark = table.Engine.Add(SceneObject.CreateRect("Mark")).RectTransform;
            mark.Position = camera.ScreenToWorldPoint((Screen.Size * new Vector2(across, 0.15f)).WithZ(5));
            return mark;
        }
    }

    [Fact]
    public void StandInsAreFoundOnlyForCardsThatExist()
    {
        table.Show(MidGame);
        var hand = table.Screen.playerHand!;
        // A card that is still in the deck: it is found only when cards out of play are asked for,
        // whereas the rival's hand card below is found without that flag.
        var inDeck = new CharacterRef(0, MidGame.Teams[0].Deck[0]);

        Assert.Null(hand.GetHandCard(inDeck));
        Assert.True(hand.GetHandCard(inDeck, includeOutOfPlay: true)!.IsSpawned());
        Assert.True(hand.GetHandCard(new(1, MidGame.Teams[1].Hand[0]))!.IsSpawned());
        // An index past the end, a team that does not exist and a negative index must each give
        // null instead of throwing.
        Assert.All(
            [new CharacterRef(0, 999), new(2, 0), new(0, -1)],
            card => Assert.Null(hand.GetHandCard(card, includeOutOfPlay: true))
        );
    }

    [Fact]
    public void ALastingAbilityStopsWhenItsSourceHasGone()
    {
        var state = MidGame.Clone();
        // Moves the top card of the deck to the dead pile while the aura still names it as its
        // source. The effect must therefore be stopped, and never started.
        var (source, team) = (state.Teams[0].Deck[0], state.Teams[0]);
        (team.Deck, team.DeadPile) = ([], [source]);
        state.ChannellingAbilities = new()
        {
            ["aura"] = new() { AbilitySource = new() { Character = new(0, source) } },
        };

        table.Engine.Run(table.Screen.effectActivatedViewModel!.TransitionToModel(new(table.ModelOf(state))));

        var effects = Stub.For(table.Effects);
        Assert.Empty(effects.CallsTo(nameof(IMatchVfxService.PlayChannellingVFXFromAbility)));
        Assert.Equal("aura", Assert.Single(effects.CallsTo(nameof(IMatchVfxService.StopChannellingVFX)))[0]);
    }

    [Fact]
    public void TheLastOfFewerSourcesServesTheRemainingTargets()
    {
        var lines = table.World.LineEffects;
        // Each end has its own number as X, so a line can be recognised by the X of its first and
        // last points. Z is the square of X, which keeps the ends off one straight line.
        var ends = Enumerable
            .Range(0, 5)
            .Select(x => table.Engine.Add(Tabletop.Spot("End", new(x, 0, x * x))))
            .ToArray();

        // Two sources meet three targets: 0 goes to 2 and 1 to 3, and then source 1, being the
        // last, also serves target 4.
        var drawing = lines.DrawLineEffects(ends[..2], ends[2..], LineEffectType.Buff, LineEffectTarget.Card, speed: 1);

        Assert.Equal(
            [(0, 2), (1, 3), (1, 4)],
            lines
                .GetComponentsInChildren<LineRenderer>()
                .Select(line => ((int)line.Positions[0].X, (int)line.Positions[^1].X))
        );
        table.Engine.Run(drawing);
        Assert.Empty(lines.GetComponentsInChildren<Renderer>());
    }

    [Fact]
    public void APileSinksCardByCardAndShowsWhatItDiscards()
    {
        var deck = SpareBoard.Deck();
        table.World.Root.WithChildren(deck);
        deck.Model = new() { DeckSize = 15 };

        var change = deck.TransitionToModel(
            new()
            {
                DeckSize = 0,
                DrawCardCount = 2,
                Deck = [HandCardViewModel.Sample(4)],
                DiscardedCards = [4],
                ShuffleDeck = true,
            }
        );

        // Read before the engine moves, so the first card has to leave within the call itself: of
        // 15 cards 14 remain, at 14/15 of the full height.
        Assert.Equal(deck.fullDeckLocalY * 14 / 15, deck.deckObject!.Transform.LocalPosition.Y, 3);
        // Waits for the discarded card to be seen with its overlay; checking only the end would
        // miss it, because it is hidden again by then.
        table.Engine.Until(() => deck.discardCard!.discardOverlay!.ActiveInHierarchy);
        table.Engine.Run(change);
        Assert.False(deck.deckObject.ActiveSelf || deck.discardCard!.IsActiveAndEnabled);
    }
}
