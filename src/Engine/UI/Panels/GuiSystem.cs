namespace Games.Quillmoor.Engine.UI;

/// <summary>Runs the developer panels once a frame, and keeps a canvas of ordinary widgets in step with their calls.</summary>
sealed class GuiSystem : EngineSystem
{
    readonly List<Action> panels = [];
    readonly Stack<GuiNode> open = new();
    GuiNode? root;

    public override FramePhase Phase => FramePhase.LateUpdate;

    public bool Enabled { get; set; } = true;
    public Colour Backdrop { get; set; }

    public bool IsInRow => open.Peek().Widget is HorizontalLayoutGroup;

    public IDisposable Show(Action draw)
    {
        panels.Add(draw);
        return Disposable.Create(() => panels.Remove(draw));
    }

    public GuiNode Next(Func<GuiNode> kind, float? width)
    {
        if (!open.TryPeek(out var parent))
            throw new EngineException("Developer controls can only be drawn from within Gui.Show.");

        var node = parent.NextChild(kind);
        var fills = width is null && node.Widget is Selectable;
        node.Element.MinWidth = node.Element.PreferredWidth = width ?? -1;
        node.Element.FlexibleWidth =
            fills ? 1
            : width is null ? -1
            : 0;
        if (node.Widget is Selectable control)
            control.Interactable = Enabled;
        return node;
    }

    public GuiScope Open(Func<GuiNode> kind)
    {
        open.Push(Next(kind, null));
        return default;
    }

    public GuiScope OpenModal()
    {
        open.Push(root!.NextChild(GuiWidgets.Modal));
        return default;
    }

    public void Close() => open.Pop().Finish();

    protected internal override void Tick()
    {
        if (panels.Count == 0)
        {
            root?.Widget.SceneObject.Destroy();
            root = null;
            return;
        }

        if (root is not { Widget.IsDestroyed: false })
            Application.Current.Scenes.Persistent.Add((root = GuiWidgets.Root()).Widget);

        (Enabled, Backdrop) = (true, Colour.Clear);
        open.Push(root);
        open.Push(root.NextChild(GuiWidgets.Page));
        for (var i = 0; i < panels.Count; i++)
            EngineLog.Guard(panels[i]);
        while (open.Count > 0)
            Close();

        var backdrop = (Image)root.Widget;
        (backdrop.Colour, backdrop.RaycastTarget) = (Backdrop, Backdrop.A > 0);
    }
}
