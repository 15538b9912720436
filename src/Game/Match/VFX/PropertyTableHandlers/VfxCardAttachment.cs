namespace QuillmoorGames.Velk.Game.Match.VFX.PropertyTableHandlers;

/// <summary>Lends an object of a card to one effect at a time, and puts it back afterwards.</summary>
public sealed class VfxCardAttachment : Component
{
    Loan? loan;

    /// <summary>Where the object was before its latest loan.</summary>
    public OriginalTransformInfo OriginalValues { get; private set; }

    public bool IsTaken => loan is not null;

    /// <summary>Moves the object under a new parent until the result is disposed or it is taken again.</summary>
    /// <param name="shouldResetAfter">Whether it then gets its old local pose back, or stays where the effect left it.</param>
    public IDisposable Take(Transform newParent, bool shouldResetAfter = true)
    {
        foreach (var part in this.GetComponent<IVfxCardAttachmentHolder>()?.GetChildVfxCardAttachments() ?? [])
            part?.ReleaseAll();
        ReleaseAll();

        OriginalValues = new(Transform.Parent, Transform.LocalScale, Transform.LocalPosition, Transform.LocalRotation);
        var taken = loan = new(shouldResetAfter);
        Transform.SetParent(newParent);
        return Disposable.Create(() =>
        {
            if (loan == taken)
                ReleaseAll();
        });
    }

    public void ReleaseAll()
    {
        if (loan is not { } ended)
            return;

        loan = null;
        if (IsDestroyed || OriginalValues.Parent is { IsDestroyed: true })
            return;

        Transform.SetParent(OriginalValues.Parent);
        if (!ended.ResetAfter)
            return;

        (_, Transform.LocalScale, Transform.LocalPosition, Transform.LocalRotation) = OriginalValues;
        this.SetActive(true);
    }

    public readonly record struct OriginalTransformInfo(
        Transform? Parent,
        Vector3 LocalScale,
        Vector3 LocalPosition,
        Quaternion LocalRotation
    );

    sealed class Loan(bool resetAfter)
    {
        public bool ResetAfter => resetAfter;
    }
}
