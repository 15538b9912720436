using Newtonsoft.Json.Linq;
using QuillmoorGames.Velk.Game.Match.VFX;
using QuillmoorGames.Velk.Game.Match.VFX.Animations.Markers;
using QuillmoorGames.Velk.Game.Match.VFX.Selectors;
using QuillmoorGames.Velk.Game.Match.VFX.VfxPlayers;
using QuillmoorGames.Velk.Scenes;
using static QuillmoorGames.Velk.Game.Data.Consts;
using static QuillmoorGames.Velk.Game.Tests.EffectsRig;

namespace QuillmoorGames.Velk.Game.Tests;

public sealed class MatchVfxServiceTests
{
    static Timeline Second => [Cue.End(1)];
    static Timeline Loop => [new ChannellingDestinationMarker(), new ChannellingJumpMarker { Time = 0.5 }, Cue.End(1)];

    [Theory]
    [InlineData("fire", null, "fire")]
    [InlineData("FTUE_fire", null, "fire")]
    [InlineData("unknown", null, null)]
    [InlineData("fire", "ice", "ice")]
    [InlineData("fire", "unknown", "fire")]
    public void TheFirstKnownIdChoosesTheEffect(string id, string? idOverride, string? chosen)
    {
        var effect = Effect<VfxGameAction>(Second);
        using var rig = new EffectsRig(
            new MatchVfxMapping
            {
                FallbackData = effect,
                ["fire"] = effect,
                ["ice"] = effect,
            }
        );
        var parameters = new Parameters();

        rig.Service.VfxIdOverride = idOverride;
        rig.Play(parameters, id);

        Assert.Equal(chosen, parameters[VFXParameters.VfxId]);
        Assert.Equal(chosen ?? "", Assert.Single(rig.Shown).GetComponent<PooledVfx>()?.Id);
    }

    [Fact]
    public void AnActionLeavesItsCardOnTheTargetAndTheNextModelWhetherPlayedCutShortOrSkipped()
    {
        using var rig = new EffectsRig(
            Effect<VfxGameAction>(
                [new UpdateModelMarker { Time = 0.5 }, Cue.End(1)],
                action => action.skipAfterRepeats = 3
            )
        );
        var card = rig.Engine.Add(new SceneObject("Card")).Transform;
        var view = Stub.Of<IDelayedViewModel>();

        Move(to: 1);
        rig.PlayQueue();
        AssertSettled(1);

        Move(to: 2);
        Streams.Timer(TimeSpan.FromSeconds(0.2)).Subscribe(_ => rig.Shown[0].PlayableDirector!.Stop());
        rig.PlayQueue();
        AssertSettled(2);

        Move(to: 3);
        AssertSettled(3);

        void Move(int to) =>
            rig.Play(
                new()
                {
                    [VFXParameters.ViewModel] = view,
                    [VFXParameters.Transform] = card,
                    [VFXParameters.TargetPosition] = new Vector3(to, 0, 0),
                    [VFXParameters.RepeatCount] = to,
                }
            );

        void AssertSettled(int moves)
        {
            rig.Engine.Step(2);
            Assert.Equal(
                (moves, moves),
                (card.Position.X, Stub.For(view).CallsTo(nameof(view.UpdateToNextModel)).Count)
            );
            Assert.Empty(rig.Shown);
        }
    }

    [Fact]
    public void APlayerThatIsReturnedTwiceIsStillHandedOutOnce()
    {
        using var rig = new EffectsRig(Effect<VfxGameAction>(Second));
        rig.Play();
        var player = rig.Shown[0];
        player.Dispose();
        player.Dispose();

        rig.Play();
        rig.Play();

        Assert.Equal(2, rig.Shown.Count);
    }

    [Fact]
    public void AFailedSetUpIsLoggedAndItsPlayerGoesBack()
    {
        using var rig = new EffectsRig(Effect<VfxGameAction>(Second));
        rig.Engine.ExpectError(VFXParameters.SlotId);

        rig.Play(new() { [VFXParameters.SlotId] = "nowhere" });

        Assert.Empty(rig.Shown);
    }

    [Fact]
    public void AChannelLoopsUntilItIsStoppedAndItsPooledContainerLoopsAgain()
    {
        using var rig = new EffectsRig(
            new Template<VfxChannellingContainer>(view =>
                new SceneObject("Group").WithChildren(view.singleVfx = Effect<VfxChannelling>(Loop).Build())
            )
        );

        for (var play = 0; play < 2; play++)
        {
            rig.Channel("aura");
            rig.Channel("aura");
            rig.PlayQueue();
            rig.Engine.Advance(3);
            Assert.True(Assert.Single(rig.Shown.OfType<VfxChannelling>()).PlayableDirector!.IsPlaying);

            rig.Service.StopChannellingVFX("aura");
            rig.Engine.Until(() => rig.Shown.Count == 0, seconds: 1.2);
        }
    }

    [Fact]
    public void AStopThatArrivesWhileAChannelIsStartingEndsIt()
    {
        using var rig = new EffectsRig(Effect<VfxChannelling>(Loop, loop => loop.OnSetup += _ => Wait.Frames(3)));

        var play = rig.Service.PlayChannellingVFX("aura", VFXTriggerTypes.Channelling, "", null);
        rig.Service.StopChannellingVFX("aura");
        rig.Engine.Run(play);
        rig.PlayQueue();
        rig.Engine.Advance(1.2);

        Assert.Empty(rig.Shown);
    }

    [Fact]
    public void ALateStopLeavesThePlayersNextPlayAlone()
    {
        using var rig = new EffectsRig(Effect<VfxConflictResult>(Second));
        rig.Channel("first");
        rig.PlayQueue();
        rig.Engine.Advance(1.2);

        rig.Channel("second");
        rig.Service.StopChannellingVFX("first");
        rig.Engine.Step(3);

        Assert.Single(rig.Shown);
    }

    [Fact]
    public void ASelectorForgetsItsLastChoiceAndGoesBackWhenItChoosesNothing()
    {
        using var rig = new EffectsRig(
            new Template<OnConflictVfxSelector>(view =>
                new SceneObject("Selector").WithChildren(
                    Effect<VfxGameAction>(Second)
                        .Build()
                        .Also(child => view.mappings = [new(OnConflictVfxSelector.ConflictRole.Attacker, child)])
                )
            )
        );

        rig.Play(new() { [VFXParameters.TriggerTemplate] = new JObject { ["conflict_role"] = "attacker" } });
        Assert.Equal(2, rig.Shown.Count);
        rig.PlayQueue();
        rig.Engine.Step(2);
        rig.Play();

        Assert.Empty(rig.Shown);
    }

    [Fact]
    public void EventsAreFilteredByKindAndByCard()
    {
        using var rig = new EffectsRig(Effect<VfxBlank>([]));
        var heard = 0;
        rig.Service.GetEventObservable(
                MatchEventForVfx.CardDestroyed | MatchEventForVfx.GamePhaseResolutionFinished,
                About("mine")
            )
            .Subscribe(_ => heard++);

        rig.Engine.Run(rig.Service.PlayVFX(VFXTriggerTypes.Destroy, "", About("other")));
        rig.Engine.Run(rig.Service.PlayVFX(VFXTriggerTypes.Defeat, "", About("mine")));
        Assert.Equal(0, heard);

        rig.Engine.Run(rig.Service.PlayVFX(VFXTriggerTypes.Destroy, "", About("mine")));
        rig.Service.PostEvent(MatchEventForVfx.GamePhaseResolutionFinished);
        Assert.Equal(2, heard);

        static Parameters About(string uid) => new() { [VFXParameters.CardUid] = uid };
    }

    [Theory]
    [InlineData("1 + 0.25 * {0}", 3f)]
    [InlineData("Min(1 + {0}, 2)", 4f)]
    [InlineData("1 + + (", 2f)]
    [InlineData("unknown * {0}", 2f)]
    public void RepeatsHurryAnEffectByItsFormula(string formula, float speed) =>
        Assert.Equal(
            speed,
            new Parameters { [VFXParameters.AnimationSpeed] = 2f, [VFXParameters.RepeatCount] = 2 }.GetSpeed(formula)
        );
}
