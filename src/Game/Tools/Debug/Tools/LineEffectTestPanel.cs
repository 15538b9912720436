/*
 * Draws the controls of a test scene for line effects on top of ToolPanel. The chosen target type
 * and speed stay in fields between draws, and a button for each LineEffectType passes them to the
 * builder. The buttons go through Command, which shows a failure in the panel.
 */
using Games.Quillmoor.Navigation;
using QuillmoorGames.Velk.Game.Match.Controls;
using QuillmoorGames.Velk.Game.Utils;

namespace QuillmoorGames.Velk.Game.Debug;

/// <summary>Draws each kind of ability line from one stand-in card to several.</summary>
public sealed class LineEffectTestPanel : ToolPanel
{
    public required LineEffectBuilderViewModel builder;
    public required Transform source;
    public required List<Transform> targets;

    [Inject]
    INavigationService navigationService = null!;

    LineEffectTarget targetType;
    float speed = 1;

    protected override void DrawHeading()
    {
        if (Gui.Button("Back"))
            navigationService.Back();
    }

    protected override void DrawControls()
    {
        targetType = CheatControls.Choice("Ends on", targetType, Enum.GetValues<LineEffectTarget>());
        speed = CheatControls.Dial("Speed", speed, 0.1f, 2);
        using var row = Gui.Row();
        // Built from the enum, so a new type gets its button without a change here.
        foreach (var type in Enum.GetValues<LineEffectType>())
            Command($"{type}", () => builder.DrawLineEffects([source], targets, type, targetType, speed));
    }
}
