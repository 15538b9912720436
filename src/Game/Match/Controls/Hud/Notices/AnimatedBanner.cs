using Games.Quillmoor.UIFramework;
using QuillmoorGames.Velk.Game.Data;

namespace QuillmoorGames.Velk.Game.Match.Controls;

/// <summary>A banner that comes in, stays a while and leaves, tinted by whom it concerns.</summary>
public sealed class AnimatedBanner : Component
{
    public Image? bannerBackground;
    public ParticleSystem? bannerParticleSystem;
    public SceneObject? root;
    public List<BaseTween> showTweens = [];
    public float waitTime;
    public List<BaseTween> hideTweens = [];
    public PlayMode playMode;
    public BannerColours bannerColours = new();

    Task currentAnim = Task.CompletedTask;

    /// <summary>What a banner is about.</summary>
    public enum BannerType
    {
        Normal,
        Action,
        Warning,
        NewCard,
    }

    /// <summary>Who waits when a banner is asked for.</summary>
    public enum PlayMode
    {
        /// <summary>The caller waits until this banner has left.</summary>
        Block,

        /// <summary>The caller waits until the previous banner has left.</summary>
        WaitForLast,

        /// <summary>Nobody waits.</summary>
        Reset,
    }

    public void SetBannerType(BannerType type, bool? isPlayer = null)
    {
        Colour? colour = (type, isPlayer) switch
        {
            (BannerType.Normal or BannerType.Action, null) => bannerColours.NeutralColour,
            (BannerType.Normal, true) => bannerColours.PlayerColour,
            (BannerType.Normal, false) => bannerColours.OpponentColour,
            (BannerType.Action, true) => bannerColours.PlayerActionColour,
            (BannerType.Action, false) => bannerColours.OpponentActionColour,
            (BannerType.Warning, _) => bannerColours.WarningColour,
            (BannerType.NewCard, _) => bannerColours.NotificationColour,
            _ => null,
        };
        if (bannerBackground is not null && colour is { } tint)
            SetColour(tint);
    }

    public void SetColour(Colour colour)
    {
        bannerBackground?.Colour = colour;
        bannerParticleSystem?.StartColour = colour;
    }

    /// <summary>Shows one banner; <paramref name="layout"/> fills it in when its turn has come.</summary>
    public async Task Play(Action layout)
    {
        if (playMode == PlayMode.WaitForLast)
            await currentAnim;

        layout();
        currentAnim = Animate();
        if (playMode == PlayMode.Block)
            await currentAnim;
        else
            currentAnim.Forget();
    }

    public async Task Animate()
    {
        await Show();
        if (waitTime > 0)
            await Wait.Seconds(waitTime, DestroyToken);
        await Hide();
    }

    public Task Show()
    {
        root?.SetActive(true);
        return PlayAll(showTweens);
    }

    public async Task Hide()
    {
        await PlayAll(hideTweens);
        CancelAnimation();
    }

    public void CancelAnimation() => root.OrNull()?.SetActive(false);

    static Task PlayAll(List<BaseTween> tweens) =>
        Wait.All([.. tweens.Select(Task (tween) => tween.Play(forward: true).SuppressCancellation())]);
}
