/*
 * Plays match effects, in full matches and one by one, and checks that each shows up and returns
 * to its pool. An EffectFilm records which types have played and which are still out. Playing a
 * single effect takes two steps: the effect service prepares it from parameters built for its
 * type, then the playable director runs the queued graph. Every test needs cards from a running
 * match, since the effects act on their views.
 */
using Newtonsoft.Json;
using QuillmoorGames.Velk.Game.Match.State;
using QuillmoorGames.Velk.Game.Match.VFX;
using QuillmoorGames.Velk.Game.Match.VFX.PropertyTableHandlers;
using QuillmoorGames.Velk.Game.Match.VFX.VfxPlayers;
using QuillmoorGames.Velk.Game.Navigation;
using QuillmoorGames.Velk.Game.UI.Controls;
using QuillmoorGames.Velk.Scenes.Effects;
using static QuillmoorGames.Velk.Game.Data.Consts;
using static QuillmoorGames.Velk.Game.Data.Consts.VFXTriggerTypes;

namespace QuillmoorGames.Velk.Playthrough.Tests;

public sealed class EffectTests
{
    /// <summary>
    /// Effects that stay until they are stopped, so the wait for empty pools leaves them out.
    /// </summary>
    static readonly VFXTriggerTypes[] Lasting =
    [
        Channelling,
        Dragging,
        PlacedAndPending,
        HasSeducedFlag,
        BlockingPlacement,
    ];

    /// <summary>
    /// The numbers stand for card ids, padded to five digits by Deck: 1 becomes Card_00001 and 44
    /// becomes Card_00044.
    /// </summary>
    [Theory]
    [InlineData(
        1,
        new[] { 1, 44, 43, 18, 25, 13, 37, 40, 14, 15, 48, 31 },
        new[] { 12, 10, 27, 4, 5, 29, 45, 31, 23, 15, 40, 8 }
    )]
    [InlineData(2, new[] { 9, 10, 42, 36, 17, 45, 31, 23, 14, 48, 15 }, new[] { 1, 3, 13, 43, 37, 20, 40, 16, 48, 24 })]
    public void AMatchFullOfAbilitiesLeavesNoEffectBehindAndNoCardOnLoan(int seed, int[] mine, int[] theirs)
    {
        using var game = TestGame.AtHub();
        var match = game.StartMatch(
            JsonConvert.SerializeObject(
                new
                {
                    seed,
                    shuffle = false,
                    mulligan = false,
                    required_score = 99,
                    starting_hand_size = 6,
                    location_ability = false,
                    player_deck = Deck(mine),
                    opponent_deck = Deck(theirs),
                }
            )
        );
        // Declared after the game, so it is disposed first and stops watching before the game goes
        // away.
        using var film = new EffectFilm(game, $"match{seed}");

        while (!match.IsOver)
        {
            match.TakeTurn();
            UntilOnlyLastingEffectsRemain(game, film);
        }

        // The first set is the minimum: other effects may have played too, but these five must
        // have.
        Assert.Superset(
            new HashSet<VFXTriggerTypes> { Reveal, BackUp, ConflictResult, Defeat, ScorePointsPrinceSlot },
            film.Seen.ToHashSet()
        );

        static IEnumerable<string> Deck(int[] cards) => cards.Select(card => $"Card_{card:00000}");
    }

    [Fact]
    public void EveryTriggerPlaysTwiceRunningAndCanBeCutOffByLeaving()
    {
        using var game = TestGame.AtHub();
        var match = game.StartMatch("early_conflict");
        match.TakeTurn();
        using var film = new EffectFilm(game, "each");
        var services = match.Screen.SceneObject.Scene!.Container;
        var (effects, queue) = (services.Resolve<IMatchVfxService>(), services.Resolve<IScenePlayableDirector>());
        var types = Enum.GetValues<VFXTriggerTypes>();

        // Each type comes twice in a row, so the second run has to work with what the first one
        // gave back.
        foreach (var type in types.SelectMany(type => new[] { type, type }))
        {
            game.Run(Play(type));
            // A card without a target yields null here, which differs from zero and passes; only a
            // target shrunk to nothing fails.
            Assert.All(
                game.Application.Scenes.FindAll<VfxCard>(),
                card => Assert.NotEqual(Vector3.Zero, card.targetTransform?.LocalScale)
            );
            game.Run(queue.PlayGraph(), seconds: 3);
            // Lasting effects get a second to be seen, since the graph alone does not keep them on
            // screen. Stopping is then called for every type, under the same id that Play uses.
            game.Advance(Lasting.Contains(type) ? 1 : 0);
            effects.StopChannellingVFX("test", type);
            UntilOnlyLastingEffectsRemain(game, film);
        }

        // Invalid is played like the rest but must show nothing. The seen types are sorted because
        // they are kept in order of appearance, while the enum lists its values in ascending
        // order.
        Assert.Equal(types.Except([Invalid]), film.Seen.Order());

        // Prepares every type at once and leaves the match while the graph is still running. The
        // long wait afterwards gives anything that outlives its scene time to fail.
        game.Run(Wait.All(types.Select(Play)));
        queue.PlayGraph().Forget();
        game.Advance(0.5);
        game.Open(Routes.Frontend);
        game.Advance(15);

        // ConflictResult is started as a channelling effect although it is not a lasting one, so
        // it still has to be back in its pool after the stop.
        Task Play(VFXTriggerTypes type) =>
            Lasting.Contains(type) || type == ConflictResult
                ? effects.PlayChannellingVFX("test", type, "", ParametersFor(type, match))
                : effects.PlayVFX(type, "", ParametersFor(type, match));
    }

    [Fact]
    public void PointsFlyOverTheInterface()
    {
        using var game = TestGame.AtHub();
        var match = game.StartMatch("early_conflict");
        match.TakeTurn();
        var services = match.Screen.SceneObject.Scene!.Container;

        game.Run(
            services
                .Resolve<IMatchVfxService>()
                .PlayVFX(ScorePointsOtherSlot, "", ParametersFor(ScorePointsOtherSlot, match))
        );
        var points = game.Application.Scenes.FindAll<PointsVfxObject>().Single().SceneObject;
        // Before the graph runs the points are drawn by the main camera. While they fly, that
        // camera drops their layer and the one drawn last shows that layer alone; for layer 5 its
        // mask would be 32.
        Assert.True(Camera.Main!.Sees(points.Layer));
        services.Resolve<IScenePlayableDirector>().PlayGraph().Forget();

        game.Until(() => !Camera.Main.Sees(points.Layer), seconds: 1);
        Assert.Equal(1 << points.Layer, Camera.All.MaxBy(camera => camera.DrawOrder)!.CullingMask);
    }

    [Fact]
    public void ASlotBehindABlockShowsItWhileACardIsHeldOverIt()
    {
        using var game = TestGame.AtHub();
        var match = game.StartMatch("early_conflict");
        using var film = new EffectFilm(game, "blocked");
        // The block is put straight into the state and affects GruntMid, while the card is held
        // over OfficerMid, the slot behind it.
        match.State.BoardState.SupportBlockers.Add(new() { SourceId = "net", AffectedSlots = ["player_GruntMid"] });

        game.Hover(match.HandCard(match.Playable[0]));
        game.Press();
        game.Glide(Camera.Main!.WorldToScreenPoint(match.Slot("player_OfficerMid").Transform.Position).XY);
        game.Until(() => film.InUse.Contains(BlockingPlacement), seconds: 1);
        game.Advance(0.3);

        game.Lift();
        // No type is excepted here: the dragging and blocking effects must both end when the card
        // is let go.
        game.Until(() => !film.InUse.Any(), seconds: 1);
        Assert.Null(match.Player.CardIn("player_OfficerMid"));
    }

    static void UntilOnlyLastingEffectsRemain(TestGame game, EffectFilm film)
    {
        game.Until(() => !film.InUse.Except(Lasting).Any(), seconds: 2, "the effects to go back to their pools");
        Assert.DoesNotContain(Camera.All, camera => camera.CullingMask == 1 << MatchEffects.OverlayLayer);
        // Inactive attachments are searched as well, because one that is still taken may sit on a
        // hidden object.
        Assert.DoesNotContain(
            game.Application.Scenes.FindAll<VfxCardAttachment>(includeInactive: true),
            card => card.IsTaken
        );
    }

    /// <summary>The opponent's card acts on the player's, which stays where it is.</summary>
    static Parameters ParametersFor(VFXTriggerTypes type, MatchDriver match)
    {
        // The board must hold at least one card of each side, or First throws. Callers therefore
        // take a turn of the early_conflict match beforehand.
        var cards = match.Screen.boardCards!.GetCards().Values;
        var (source, target) = (
            cards.First(card => !card.Model!.IsPlayerCard),
            cards.First(card => card.Model!.IsPlayerCard)
        );
        var (from, to) = (source.Model!, target.Model!);
        var parameters = target.MakeInitialParameters(to);
        switch (type)
        {
            case Buff or Nerf or Steal or Terror or BackUp or MarkCardForDeath:
                parameters[VFXParameters.ActiveAbility] = new ActiveAbility
                {
                    StartPositions = [new(from.TeamIndex, from.CardIndex)],
                    EndPositions = [new(to.TeamIndex, to.CardIndex)],
                };
                break;
            // These abilities name their ends by slot, whereas the case above uses team and card
            // index.
            case Channelling or BlockingPlacement:
                parameters[VFXParameters.ChannellingAbility] = new ChannellingAbility
                {
                    StartPositions = [from.SlotID!],
                    EndPositions = [to.SlotID!],
                };
                break;
            case ConflictResult:
                parameters[VFXParameters.LosingCards] = new[] { source, target };
                break;
            // The range relies on the numeric order of the enum: a value inserted between these
            // two would be given scoring parameters.
            case >= ScorePointsPrinceSlot and <= ScorePointsAbilitySingle:
                parameters[VFXParameters.ViewModel] =
                    match.Screen.scoringViewModel!.GetComponentInChildren<NumberChangeViewModel>();
                parameters[VFXParameters.ScoreIncrement] = new ScoreIncrement
                {
                    IsPlayer = true,
                    Sources = [new() { SourceSlots = [from.SlotID!, to.SlotID!], Amount = 2 }],
                };
                break;
            default:
                parameters[VFXParameters.TargetPosition] = target.Transform.Position;
                parameters[VFXParameters.TargetRotation] = target.Transform.Rotation;
                break;
        }

        return parameters;
    }
}
