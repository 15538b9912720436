using QuillmoorGames.Velk.Game.Debug;
using QuillmoorGames.Velk.Game.TraitTestScene;
using static QuillmoorGames.Velk.Scenes.Tabletop;

namespace QuillmoorGames.Velk.Scenes;

/// <summary>The scenes in which a developer watches the match's effects without playing one.</summary>
public static class EffectTestScenes
{
    public static SceneTemplate Traits { get; } =
        new(
            SceneNames.TraitTest,
            scene =>
            {
                // Composes the match into this same scene, so the tool is added beside the match's
                // objects and not in a scene of its own.
                MatchScene.Scene.Compose(scene);
                scene.Add(TraitTool());
            }
        );

    public static SceneTemplate Lines { get; } = new(SceneNames.LineEffectTest, scene => scene.Add(LineRange()));

    static SceneObject TraitTool()
    {
        // One instance goes both to the installer and onto the object. With two, the installer
        // would hold a service that is not the one in the scene.
        var service = new TraitTestSceneMatchService();
        var tool = new TraitVisualTestTool
        {
            initialActiveCards = new(
                new("player_GruntMid", HasPlayerCard: true),
                new("player_OfficerMid", HasPlayerCard: true),
                new("LieutenantRight", HasPlayerCard: true, HasOpponentCard: true, IsConflicting: true),
                new("opponent_OfficerMid", HasOpponentCard: true),
                new("opponent_GruntMid", HasOpponentCard: true)
            ),
        };
        return new(
            "Trait test",
            new TraitTestSceneInstaller { traitTestSceneMatchService = service },
            service,
            tool,
            new TraitTestPanel { tool = tool }
        );
    }

    /// <summary>
    /// One source faces three targets, with the outer two 330 to either side and 200 further down
    /// than the middle one, so lines can be watched both straight and slanting.
    /// </summary>
    static SceneObject LineRange()
    {
        var panel = new LineEffectTestPanel
        {
            builder = BoardLines.Builder(),
            source = StandIn(Palette.Player, 0, 1500),
            targets =
            [
                StandIn(Palette.Opponent, -330, 900),
                StandIn(Palette.Opponent, 0, 700),
                StandIn(Palette.Opponent, 330, 900),
            ],
        };
        return Node(panel, [MatchWorld.TableCamera(), panel.builder, panel.source, .. panel.targets]).SceneObject;

        // The position is given as seen on the screen, measured down from the top, so the source
        // at 1500 lies below the targets.
        static Transform StandIn(Colour colour, float right, float fromTop) =>
            Decal(CardPictures.Outline, colour, 6, 8).Placed(Seen(right, fromTop)).Transform;
    }
}
