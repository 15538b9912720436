namespace Games.Quillmoor.Engine.UI;

/// <summary>Hears of a change in what the canvas groups on or above its object allow.</summary>
public interface ICanvasGroupListener
{
    void OnCanvasGroupChanged();
}

/// <summary>Fades everything beneath it, and can keep it from being used or pointed at.</summary>
public sealed class CanvasGroup : Component, IDrawFade
{
    public float Alpha
    {
        get;
        set => field = Maths.Clamp01(value);
    } = 1;

    /// <summary>
    /// Whether what is faded here is one picture, through which none of the parts that others cover can be seen. There can be no
    /// <see cref="TranslucentImage"/> in it: the frame that takes its picture would lose the rest of the canvas.
    /// </summary>
    public bool FadesAsOne { get; set; }

    public bool Interactable
    {
        get;
        set => SetAndNotify(ref field, value);
    } = true;
    public bool BlocksRaycasts
    {
        get;
        set => SetAndNotify(ref field, value);
    } = true;
    public bool IgnoreParentGroups
    {
        get;
        set => SetAndNotify(ref field, value);
    }

    /// <summary>Whether the groups on and above an object let it be used.</summary>
    public static bool AllowsInteraction(ISceneNode node)
    {
        for (var group = Nearest(node.SceneObject.Transform); group is not null; group = group.Outer)
            if (!group.Interactable)
                return false;
        return true;
    }

    /// <summary>The combined alpha of the groups on and above an object.</summary>
    public static float AlphaOf(Transform? node)
    {
        var alpha = 1f;
        for (var group = Nearest(node); group is not null; group = group.Outer)
            alpha *= group.Alpha;
        return alpha;
    }

    internal static bool TakesPointer(Transform? node)
    {
        for (var group = Nearest(node); group is not null; group = group.Outer)
            if (!group.BlocksRaycasts)
                return false;
        return true;
    }

    CanvasGroup? Outer => IgnoreParentGroups ? null : Nearest(Transform.Parent);

    protected override void OnEnabled() => Notify();

    protected override void OnDisabled()
    {
        if (SceneObject.ActiveInHierarchy)
            Notify();
    }

    static CanvasGroup? Nearest(Transform? node)
    {
        for (; node is not null; node = node.Parent)
            if (node.GetComponent<CanvasGroup>() is { Enabled: true } group)
                return group;
        return null;
    }

    void SetAndNotify(ref bool flag, bool value)
    {
        if (flag == value)
            return;

        flag = value;
        if (IsActiveAndEnabled)
            Notify();
    }

    void Notify()
    {
        foreach (var listener in this.GetComponentsInChildren<ICanvasGroupListener>(includeInactive: true))
            listener.OnCanvasGroupChanged();
    }
}
