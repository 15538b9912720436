namespace Games.Quillmoor.Engine.UI;

/// <summary>Before each frame is drawn, fits the canvases to the screen and rebuilds the layouts that have changed.</summary>
sealed class CanvasSystem : EngineSystem
{
    /// <summary>Controllers that fight over a rect would otherwise never finish.</summary>
    const int MostRounds = 8;

    readonly HashSet<RectTransform> pending = [];
    readonly List<RectTransform> round = [];
    RectTransform? lastPass;
    bool isRebuilding;

    public CanvasSystem() => RenderSystem.Current.Drawing += Settle;

    public static CanvasSystem Current => Application.Current.GetSystem<CanvasSystem>();

    public override FramePhase Phase => FramePhase.Layout;

    public List<Canvas> Canvases { get; } = [];

    public void QueueLayout(RectTransform root)
    {
        if (root != lastPass)
            pending.Add(root);
    }

    public void Settle()
    {
        for (var i = 0; i < Canvases.Count; i++)
            Canvases[i].FitToScreen();
        RebuildLayouts();
    }

    public void RebuildLayouts()
    {
        if (isRebuilding)
            return;

        isRebuilding = true;
        for (var i = 0; i < MostRounds && pending.Count > 0; i++)
        {
            round.AddRange(pending);
            round.Sort(static (a, b) => DepthOf(a) - DepthOf(b));
            foreach (var root in round)
                EngineLog.Guard((System: this, Root: root), static call => call.System.Rebuild(call.Root));
            round.Clear();
        }

        (isRebuilding, lastPass) = (false, null);
    }

    protected internal override void Tick() => Settle();

    static int DepthOf(Transform node) => node.Parent is null ? 0 : DepthOf(node.Parent) + 1;

    void Rebuild(RectTransform root)
    {
        if (!pending.Remove(root) || root.IsDestroyed)
            return;

        lastPass = null;
        Layout.RebuildNow(root);

        // A pass that resized something asks for another, since a width may follow from a height. The second is final.
        if (!pending.Remove(root))
            return;

        lastPass = root;
        Layout.RebuildNow(root);
        lastPass = null;
    }
}
