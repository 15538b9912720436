namespace QuillmoorGames.Velk.Game.Match.VFX.VfxPlayers;

/// <summary>A loop that lasts as long as something in the match does.</summary>
public sealed class VfxChannelling : BaseLoopingVfx
{
    /// <summary>Whether the timeline plays out when the loop is ended.</summary>
    public bool waitForPlayableDirector = true;

    public override void AddRemovalToDirector(IScenePlayableDirector director)
    {
        PlayableDirector?.WrapMode = WrapMode.None;
        base.AddRemovalToDirector(director);
        if (!waitForPlayableDirector)
            Dispose();
    }
}

/// <summary>The effect that shows nothing.</summary>
public sealed class VfxBlank : BaseMatchVfx
{
    public override TimelinePlayer? PlayableDirector => null;

    protected override bool EndsWhenShown => true;
}
