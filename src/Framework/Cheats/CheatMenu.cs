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
        groups = CheatCollection.Groups.ConvertAll(source => new Group(source, container));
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
            if (group.Source.Name.Contains(groupFilter, StringComparison.Ordinal))
                group.Draw();
    }

    /// <summary>A cheat with the action made for this opening of the menu.</summary>
    sealed record MenuCheat(Cheat Source, ICheatAction? Action);

    sealed class Group(CheatCollection.Group source, Container container)
    {
        readonly List<MenuCheat> cheats = source.Cheats.ConvertAll(cheat => new MenuCheat(
            cheat,
            cheat.CreateAction(container)
        ));
        bool visible;

        public CheatCollection.Group Source { get; } = source;

        public void Draw()
        {
            using (Gui.Row())
            {
                visible ^= Gui.Button(visible ? "-" : "+", width: 20);
                Gui.Label(Source.Name);
            }

            // The column is there even when closed, so that the rows below keep their controls.
            using var column = Gui.Column();
            if (visible)
                cheats.ForEach(cheat => cheat.Action?.Render());
        }
    }
}
