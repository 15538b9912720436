using QuillmoorGames.Velk.Game.Cards;
using QuillmoorGames.Velk.Game.Data.Mappings;
using QuillmoorGames.Velk.Game.Gyro;
using QuillmoorGames.Velk.Game.Match.VFX.Animations.Markers;

namespace QuillmoorGames.Velk.Game.UI.Screens;

public sealed partial class FullscreenControlViewModel : INotificationReceiver
{
    /// <summary>On this object, so that its markers come here.</summary>
    public TimelinePlayer? upgradePlayableDirector;
    public CardLevelToTimelineMapping? upgradeTimelineMapping;
    public IdToTimelineMapping? splitTimelineMapping;

    /// <summary>Takes every click for as long as it is active.</summary>
    public SceneObject? inputBlocker;
    public Timeline? initialRevealTimeline;

    [Inject]
    IGyroRotationService gyroRotationService = null!;

    UpgradeAnimationParameters? runningUpgrade;

    /// <summary>Set while a screen holds its updates back, until the upgrade that it has asked for has been shown.</summary>
    public bool UpdatesGoToNextModel { get; set; }

    /// <summary>Shows the card as it was, and has a timeline choose the moment at which it changes.</summary>
    public async Task UpgradeCardVisuals(UpgradeAnimationParameters? parameters)
    {
        if (parameters is null)
            return;

        runningUpgrade = parameters;
        inputBlocker?.SetActive(true);
        if (fullCard?.Model is { } shown)
        {
            // An upgrade changes the card's looks, and leaves its figures as they are in this view.
            foreach (var card in new[] { parameters.StartCardModel, parameters.EndCardModel })
                (card.Blood, card.Influence) = (shown.Blood, shown.Influence);
        }

        fullCard?.Model = parameters.StartCardModel;
        try
        {
            if (upgradePlayableDirector is not null)
                await PlayUpgrade(upgradePlayableDirector, parameters);
        }
        finally
        {
            UpdatesGoToNextModel = false;
            inputBlocker.OrNull()?.SetActive(false);
            runningUpgrade = null;
        }
    }

    public void ApplyCardUpgradeFromSignal()
    {
        if (runningUpgrade is not { } upgrade)
        {
            GameLogger.Error("Upgrade animation played when upgradeAnimationParameters was null!");
            return;
        }

        upgrade.ApplyServerResponse?.Invoke();
        fullCard?.Model = upgrade.EndCardModel;
    }

    public void OnNotify(TimelinePlayer origin, NotificationMarker notification)
    {
        if (notification is UpdateModelMarker && runningUpgrade is not null)
            ApplyCardUpgradeFromSignal();
    }

    async Task PlayUpgrade(TimelinePlayer player, UpgradeAnimationParameters upgrade)
    {
        var timeline = upgrade.IsSplit
            ? splitTimelineMapping?.GetDataForId(upgrade.SplitBaseId)
            : upgradeTimelineMapping?.GetDataForId(upgrade.EndCardModel.CardLevel);
        if (timeline is not null)
        {
            using var gyroPause = gyroRotationService.DisableGyro();
            player.Play(timeline);
            await Wait.While(() => player.IsPlaying, DestroyToken);
        }

        player.Timeline = initialRevealTimeline;
        player.RebuildGraph();
    }
}
