namespace QuillmoorGames.Velk.Game.Match.Emotes;

/// <summary>One emote, which can be drawn as a button or played over the board.</summary>
public sealed class BaseEmote : Component, IDisposable
{
    public TimelinePlayer? director;
    public SceneObject? emoteStyleRoot;
    public SceneObject? buttonStyleRoot;

    /// <summary>Draws the emote as a button.</summary>
    public void Initialise() => Show(asButton: true);

    public async Task Play()
    {
        Show(asButton: false);
        if (director is not { } player)
            return;

        player.Play();
        await Wait.While(() => player.Exists() && player.IsPlaying);
    }

    public async Task PlayAndDestroy()
    {
        await Play();
        Dispose();
    }

    public void Dispose()
    {
        director.OrNull()?.Stop();
        SceneObject.OrNull()?.Destroy();
    }

    void Show(bool asButton)
    {
        SceneObject.SetActive(true);
        buttonStyleRoot?.SetActive(asButton);
        emoteStyleRoot?.SetActive(!asButton);
    }
}
