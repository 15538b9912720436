namespace Games.Quillmoor.Cheats;

/// <summary>The overlay that lists every cheat. It is open while the component is enabled, and takes all pointer input meanwhile.</summary>
public sealed class CheatMenu : Raycaster
{
    static readonly Colour Backdrop = Colour.Black.WithAlpha(0.8f);

    [Inject]
    Container container = null!;

    List<Group> groups = [];
    string groupFilter = "";
    IDisposable? panel;

    public override int Priority => 1000;

    public override void Raycast(PointerEvent pointer, List<PointerHit> results) =>
        results.Add(new PointerHit(SceneObject, this));

    protected override void OnEnabled()
    {
        base.OnEnabled();
        panel = Gui.Show(Draw);
        groups = CheatCollection.Groups.ConvertAll(source => new Group(
            source.Name,
            [.. source.Cheats.Select(cheat => cheat.CreateAction(container)).OfType<ICheatAction>()]
        ));
    }

    protected override void OnDisabled()
    {
        panel?.Dispose();
        groups = [];
        base.OnDisabled();
    }

    void Draw()
    {
        Gui.Backdrop(Backdrop);
        using var list = Gui.Scroll();
        if (Gui.Button("Close"))
            Enabled = false;

        groupFilter = Gui.TextField(groupFilter);
        foreach (var group in groups)
            if (group.Name.Contains(groupFilter, StringComparison.Ordinal))
                group.Draw();
    }

    sealed class Group(string name, List<ICheatAction> actions)
    {
        bool visible;

        public string Name => name;

        public void Draw()
        {
            using (Gui.Row())
            {
                visible ^= Gui.Button(visible ? "-" : "+", width: 20);
                Gui.Label(name);
            }

            // The column is there even when closed, so that the rows below keep their controls.
            using var column = Gui.Column();
            if (visible)
                actions.ForEach(action => action.Render());
        }
    }
}
