namespace QuillmoorGames.Velk.Game.Match.VFX.NumberChange;

/// <summary>Counts the bound label from the number it shows to the next.</summary>
public sealed class NumberChangeTrack : Track;

/// <summary>
/// Counts by the clip's weight, so the count takes the clip's <see cref="TimelineClip.EaseIn"/>. The numbers come from
/// the <see cref="INumberChangeContainer"/> on the player's object.
/// </summary>
public sealed class NumberChangePlayableAsset : TimelineClip
{
    public Curve numberChangeCurve = Curve.Identity;
    public Curve colourChangeCurve = Curve.Identity;

    public override ClipBehaviour CreateBehaviour(TimelinePlayer player)
    {
        if (player.GetComponent<INumberChangeContainer>() is { } figure)
            return new NumberChangePlayableBehaviour(
                this,
                figure.GetCurrentNumber(),
                figure.GetNextNumber(),
                figure.GetCurrentColour(),
                figure.GetNextColour()
            );

        GameLogger.Error(
            $"{player.SceneObject.Name} has no {nameof(INumberChangeContainer)}; its number change values will not be correct",
            player
        );
        return new NumberChangePlayableBehaviour(this, 0, 0, Colour.Clear, Colour.Clear);
    }
}

sealed class NumberChangePlayableBehaviour(
    NumberChangePlayableAsset clip,
    int startNumber,
    int endNumber,
    Colour startColour,
    Colour endColour
) : ClipBehaviour
{
    public override void ProcessFrame()
    {
        if (Binding<Label>() is not { } label)
            return;

        var number = Maths.Lerp(startNumber, endNumber, clip.numberChangeCurve.Evaluate(Weight));
        label.Text = $"{(startNumber < endNumber ? Maths.CeilToInt(number) : Maths.FloorToInt(number))}";
        label.Colour =
            Weight >= 1 ? endColour : Colour.Lerp(startColour, endColour, clip.colourChangeCurve.Evaluate(Weight));
        label.OverrideColours = true;
    }
}
