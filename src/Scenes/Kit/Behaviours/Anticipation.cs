namespace QuillmoorGames.Velk.Scenes;

/// <summary>Has a part tremble the nearer something is, and come to rest when it moves away again.</summary>
/// <param name="nearness">From 0 to 1.</param>
/// <param name="show">Lights the part up by as much.</param>
sealed class Anticipation(Func<float> nearness, Action<float> show) : Component
{
    const float Swing = 0.05f;
    const float Degrees = 1.2f;

    float shown;

    protected override void OnEnabled() => Show(nearness());

    protected override void OnLateUpdate()
    {
        var amount = Maths.MoveTowards(shown, nearness(), Time.UnscaledDelta / Pace.Quick);
        if (amount + shown > 0)
            Show(amount);
    }

    void Show(float amount)
    {
        show(shown = amount);
        Transform.LocalEulerAngles = new(0, 0, Degrees * amount * MathF.Cos(MathF.PI / Swing * Time.Now));
    }
}
