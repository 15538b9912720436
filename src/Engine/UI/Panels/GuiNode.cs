namespace Games.Quillmoor.Engine.UI;

/// <summary>A widget that is kept from frame to frame for as long as the same kind of call comes at its place.</summary>
sealed class GuiNode(Component widget, Transform? content = null)
{
    readonly List<GuiNode> children = [];
    Func<GuiNode>? kind;
    int used;
    bool hasInput;

    public Component Widget => widget;

    public LayoutElement Element => widget.GetOrAdd<LayoutElement>();

    public GuiNode NextChild(Func<GuiNode> create)
    {
        if (used < children.Count && children[used].kind == create)
            return children[used++];

        var child = create();
        child.kind = create;
        child.Widget.Transform.SetParent(content ?? widget.Transform, keepWorldPose: false);
        child.Widget.Transform.SiblingIndex = used;
        children.Insert(used++, child);
        return child;
    }

    /// <summary>Drops the children that were not asked for in this frame.</summary>
    public void Finish()
    {
        for (var i = used; i < children.Count; i++)
            children[i].Widget.SceneObject.Destroy();
        children.RemoveRange(used, children.Count - used);
        used = 0;
    }

    public GuiNode Listening<T>(IObservable<T> input)
    {
        input.Subscribe(_ => hasInput = true).AddTo(widget);
        return this;
    }

    public GuiNode Captioned(string text)
    {
        widget.GetComponentInChildren<Label>()!.Text = text;
        return this;
    }

    public bool TakeInput()
    {
        var had = hasInput;
        hasInput = false;
        return had;
    }

    /// <summary>The player's new value if there is one; otherwise the caller's, which the control then shows.</summary>
    public T Exchange<T>(T value)
    {
        var control = (ValueControl<T>)widget;
        if (TakeInput())
            return control.Current;

        control.SetWithoutNotify(value);
        return value;
    }
}
