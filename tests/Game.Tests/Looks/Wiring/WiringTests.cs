/*
 * Runs WiringInspector over the exhibits, the wanted scenes and the default match effects, and
 * fails on any problem or, in a full run, on any idle excuse. One inspector serves all three
 * loops, so a template already met in an exhibit is not built again for a scene. The other tests
 * give it small templates with known faults and compare the exact messages.
 */
using QuillmoorGames.Velk.Scenes;
using QuillmoorGames.Velk.Scenes.Effects;

namespace QuillmoorGames.Velk.Game.Tests.Looks;

/// <summary>Views skip a missing reference silently, so a half-wired screen would pass every other test and show nothing.</summary>
public sealed class WiringTests
{
    [Fact]
    public void NoSceneOrTemplateLeavesAReferenceEmptyWithoutAReason()
    {
        using var engine = Studio.OpenWithServices();
        var inspector = new WiringInspector();

        foreach (var exhibit in Exhibit.All)
            inspector.Inspect(exhibit.FullName, exhibit.Template);
        foreach (var scene in SceneCatalogue.All.Where(scene => Exhibit.IsWanted(scene.Name)))
            inspector.Inspect(scene.Name, scene.Draft().Roots);
        // The place already holds one '>', which counts towards the inspector's depth limit.
        foreach (
            var (trigger, (id, effect)) in MatchEffects
                .Assigned.GroupDataByName("default")
                .Values.SelectMany(rows => rows)
        )
            inspector.Inspect($"{trigger} > {id}", effect);

        Assert.True(
            !inspector.Problems.Any(),
            $"Wire these, or give a reason in Looks/Wiring/Excuses:\n{string.Join('\n', inspector.Problems)}"
        );

        // A run that is narrowed to some looks does not meet every excuse.
        var idle = Exhibit.IsWanted("") ? Excuse.All.SelectMany(excuse => excuse.Idle) : [];
        Assert.True(!idle.Any(), $"These excuse nothing:\n{string.Join('\n', idle)}");
    }

    [Fact]
    public void EmptyAndStrayReferencesAreFoundInsideHeldTemplates()
    {
        // The inner part is never put into the returned box and the inner template stays null,
        // while the outer view is fully wired, so both faults must carry the place "outer >
        // template".
        var inner = new Template<Probe>(view => Kit.Box().Also(_ => view.part = Kit.Box()));
        var inspector = new WiringInspector();

        inspector.Inspect(
            "outer",
            new Template<Probe>(view => Kit.Box(view.part = Kit.Box()).Also(_ => view.template = inner))
        );

        Assert.Equal(
            [
                "Probe.part refers to a part that was never nested (in outer > template)",
                "Probe.template is empty (in outer > template)",
            ],
            inspector.Problems
        );
    }

    [Fact]
    public void ACloseButtonThatClosesNothingIsFound()
    {
        var inspector = new WiringInspector();

        inspector.Inspect("dialog", Template.From(() => Kit.Box(Kit.CloseButton().Named("Close"))));

        Assert.Equal(["The way back \"Close\" is held by no view (in dialog)"], inspector.Problems);
    }

    /// <summary>
    /// The field names start in lower case because the inspector passes over others.
    /// </summary>
    sealed class Probe : Component
    {
        public SceneObject? part;
        public ITemplate<Probe>? template;
    }
}
