namespace QuillmoorGames.Velk.Scenes;

/// <summary>Eases a number towards whatever is wanted of it in each frame, and shows it whenever it has moved.</summary>
sealed class Follower(Func<float> wanted, Action<float> show) : Component
{
    float amount;

    protected override void OnEnabled() => show(amount = wanted());

    protected override void OnStart() => OnEnabled();

    protected override void OnLateUpdate()
    {
        var next = Maths.MoveTowards(amount, wanted(), Time.UnscaledDelta / Pace.Quick);
        if (next != amount)
            show(amount = next);
    }
}
