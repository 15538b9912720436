/*
 * Names the fields of shared controls that may stay empty, with the reason for each, so that
 * WiringInspector does not report them. None of the entries is narrowed with In, so an excuse is
 * not tied to one screen. WiringTests fails a full run when an excuse is idle, so an entry has to
 * go once nothing needs it.
 */
using QuillmoorGames.Velk.Game.LiveAssets;
using QuillmoorGames.Velk.Game.UI.Controls;
using QuillmoorGames.Velk.Game.UI.Controls.Containers;
using QuillmoorGames.Velk.Game.UI.FlyingObjects;
using QuillmoorGames.Velk.Game.UI.UITags;

namespace QuillmoorGames.Velk.Game.Tests.Looks;

static partial class Excuses
{
    /// <summary>
    /// An excuse only counts while the field is null: a sprite whose aspectRatioFitter refers to a
    /// stray part is reported all the same. FlyingObjectsTarget stands here twice since config and
    /// targetTransform are empty for different reasons, while the many names under
    /// NumberChangeViewModel share one.
    /// </summary>
    public static readonly Excuse[] Widgets =
    [
        Excuse.For<AssetViewModel>(
            "No reward has a look of its own beyond its picture.",
            "assetIdToTemplateMapping",
            "bespokeAssetContainer"
        ),
        Excuse.For<ButtonViewModel>("Most buttons are gated by no tag.", "uiTagHolder"),
        Excuse.For<CallToActionViewModel>(
            "A badge finds its own tag holder, and seldom lights up its button.",
            "buttonVis",
            "uiTagHolder"
        ),
        Excuse.For<CanvasGroupUITagHolder>(
            "A view may give it its tag later, and it hides nothing but itself.",
            "container",
            "uiTag"
        ),
        Excuse.For<DownloadedSprite>("A picture keeps its proportions without a fitter.", "aspectRatioFitter"),
        Excuse.For<DownloadedTexture>("It shows on a raw image or on a mesh, and finds either itself."),
        Excuse.For<FlyingObjectsTarget>("A counter learns its currency from its model.", "config"),
        Excuse.For<FlyingObjectsTarget>("Without one, icons land on the target itself.", "targetTransform"),
        Excuse.For<NameplateViewModel>("One portrait is enough.", "alternateProfileImage"),
        Excuse.For<NumberChangeViewModel>(
            "Only the figure is needed; each flourish is a choice.",
            "animationComponent",
            "decreaseAnimationClip",
            "increaseAnimationClip",
            "highlight",
            "image",
            "shine",
            "locString",
            "locText",
            "onDecreaseAudio",
            "onIncreaseAudio"
        ),
        Excuse.For<RankedIconViewModel>("The small badge has no caption.", "rankNameText", "rankObtainedLocString"),
        Excuse.For<RewardVisualContainerViewModel>("A row places its tiles by layout.", "childPositionSerializer"),
        Excuse.For<TimeRemainingViewModel>(
            "Most countdowns are text alone.",
            "progressBar",
            "progressSlider",
            "secondaryProgressBar",
            "secondaryProgressSlider",
            "timerRTPC"
        ),
    ];
}
