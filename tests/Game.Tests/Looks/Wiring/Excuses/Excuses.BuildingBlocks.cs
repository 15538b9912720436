using Games.Quillmoor.UIFramework;
using QuillmoorGames.Velk.Game.Audio;
using QuillmoorGames.Velk.Game.DoTween;
using QuillmoorGames.Velk.Game.Frontend;
using QuillmoorGames.Velk.Game.Ftue;
using QuillmoorGames.Velk.Game.LiveAssets;
using QuillmoorGames.Velk.Game.Navigation;
using QuillmoorGames.Velk.Game.Ranked;
using QuillmoorGames.Velk.Game.UI.Controls;
using QuillmoorGames.Velk.Game.UI.Controls.Containers;
using QuillmoorGames.Velk.Game.UI.FlyingObjects;
using QuillmoorGames.Velk.Game.UI.UITags;

namespace QuillmoorGames.Velk.Game.Tests.Looks;

static partial class Excuses
{
    /// <summary>Small parts that many templates share. What they can do beyond their purpose is each template's choice, so these name no place.</summary>
    public static readonly Excuse[] BuildingBlocks =
    [
        Excuse.For<ButtonFeedback>("The kit shows the disabled state itself, and scales the whole button."),
        Excuse.For<ButtonVisual>(
            "A toggle's visual has no button, and none needs a looping timeline.",
            "button",
            "playableDirector"
        ),
        Excuse.For<PlayAudioOnEnable>("It also ends what a timeline has begun.", "onEnableAudio"),
        Excuse.For<ButtonAudio>("Every control of the kit ticks by itself when it is pressed.", "audioEventOnPress"),
        Excuse.For<DoTweenSetActive>("Each entrance, exit, sound and state is a choice."),
        Excuse.For<FtueButton>("It finds its own button and lift; the rest are extras for a few buttons."),
        Excuse.For<FtueDarkenMoveInHierarchy>("A lifted control looks as it does at home.", "rawImage"),
        Excuse.For<ILocationLoader>("A loader shows and hides its view's own object.", "canvas"),
        Excuse.For<AssetRevealViewModel>("The screen around it has the button that ends a reveal.", "continueButton"),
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
        Excuse.For<DraggableElement>("On a canvas, a graphic takes the pointer.", "dragCollider"),
        Excuse.For<FlyingObjectsTarget>("A counter learns its currency from its model.", "config"),
        Excuse.For<FlyingObjectsTarget>("Without one, icons land on the target itself.", "targetTransform"),
        Excuse.For<FullCardViewModel>("The tutorial never lifts a card that fills the screen.", "ftueDarkenShowAbove"),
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
        Excuse
            .For<RankAndFavourViewModel>("The ladder around it says it all.", "explanation", "lossAudio")
            .In("Widgets.RankAndFavour", "RankedRewards"),
        Excuse.For<RewardVisualContainerViewModel>("A row places its tiles by layout.", "childPositionSerializer"),
        Excuse.For<TimeRemainingViewModel>(
            "A countdown is a text or a bar, and few are both.",
            "timeText",
            "timeString",
            "expiredString",
            "inactiveString",
            "progressBar",
            "progressSlider",
            "secondaryProgressBar",
            "secondaryProgressSlider",
            "timerRTPC"
        ),
    ];
}
