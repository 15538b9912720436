/*
 * Checks the effects assigned to match triggers and one effect written in code. Assigned data is
 * read through MatchEffects.Assigned, and the score effect is played through an EffectsRig, whose
 * Shown holds what is on display. The failing effect runs on an engine of its own, with the card
 * render templates added by hand.
 */
using QuillmoorGames.Velk.Game.Cards;
using QuillmoorGames.Velk.Game.Match.State;
using QuillmoorGames.Velk.Game.Match.VFX.Legacy;
using QuillmoorGames.Velk.Game.Match.VFX.VfxPlayers;
using QuillmoorGames.Velk.Game.Tests.Looks;
using QuillmoorGames.Velk.Game.UI.Controls;
using QuillmoorGames.Velk.Scenes;
using QuillmoorGames.Velk.Scenes.Effects;
using static QuillmoorGames.Velk.Game.Data.Consts;

namespace QuillmoorGames.Velk.Game.Tests;

public sealed class AuthoredEffectTests
{
    /// <summary>
    /// The null-conditional makes a trigger without data fail in the same way as one whose data
    /// lacks a fallback.
    /// </summary>
    [Fact]
    public void EveryTriggerHasADefaultEffect() =>
        Assert.All(
            Enum.GetValues<VFXTriggerTypes>(),
            type => Assert.NotNull(MatchEffects.Assigned.GetDataForId(type)?.FallbackData)
        );

    [Fact]
    public void GatheredPointsFlyAsTheirSumAndThenCountTheScore()
    {
        using var rig = new EffectsRig(MatchEffects.Assigned.GetDataForId(VFXTriggerTypes.ScorePointsPrinceSlot)!);
        var score = rig.Engine.Add(new SceneObject("Score").Add<NumberChangeViewModel>());
        var increment = new ScoreIncrement
        {
            IsPlayer = true,
            Sources = [From("Prince", 1), From("Grunt", 4), From("Prince", 2), From("Officer", 8)],
        };

        // The four sources add up to 1 + 4 + 2 + 8 = 15. The second pass replays the effect, so
        // the counter must show 15 again, not 30, while the score moves on to 30.
        for (var total = 15; total <= 30; total += 15)
        {
            rig.Play(
                new()
                {
                    [VFXParameters.ScoreIncrement] = increment,
                    [VFXParameters.ViewModel] = score,
                    [VFXParameters.PlayerScore] = total,
                }
            );
            // Fetched before the queue runs, because Shown is empty by the time of the assertion.
            var counter = rig.Shown.OfType<VfxScorePointsContainer>().Single().counterVfx!;
            rig.PlayQueue();
            rig.Engine.Until(() => rig.Shown.Count == 0, seconds: 1);

            Assert.Equal((15, total), (counter.DisplayedScore, score.NextNumber.Value));
        }

        static ScoreSource From(string slot, int points) => new() { SourceSlots = [slot, "Prince"], Amount = points };
    }

    [Fact]
    public void ACodedEffectThatFailsGivesBackWhatItTook()
    {
        using var engine = Studio.OpenWithServices();
        var studios = engine.Add(CardTemplates.RenderTextures.Build());
        // The template throws when it is built, so playing fails and must still leave no render
        // texture behind and the visuals active.
        var effect = new BasicRenderTexture
        {
            material = new(),
            template = Template.From<SceneObject>(() => throw new InvalidOperationException()),
        };
        var visuals = engine.Add(new SceneObject("Visuals")).Transform;

        Assert.Throws<InvalidOperationException>(() =>
            engine.Run(effect.Play(new() { [VFXParameters.VisualsTransform] = visuals }))
        );

        Assert.Empty(studios.GetComponentsInChildren<CardRenderTexture>());
        Assert.True(visuals.SceneObject.ActiveSelf);
    }
}
