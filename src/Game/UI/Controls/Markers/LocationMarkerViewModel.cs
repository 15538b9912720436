/*
 * Draws one map pin, with its content and its zoom driven along separate paths. A new model goes
 * through OnModelChanged, which places the pin and then fills in its feature, look, tooltip and
 * button. For the zoom, UpdateVisibility stores a target scale and OnUpdate glides towards it
 * frame by frame, with targetScale and scaleVelocity as the state between the two. Parts reached
 * through a null check may be left unassigned, and their step is then skipped.
 */
using System.Globalization;
using QuillmoorGames.Velk.Game.Data.Mappings;
using QuillmoorGames.Velk.Game.DoTween;
using QuillmoorGames.Velk.Game.Ftue;
using QuillmoorGames.Velk.Game.LiveAssets;
using QuillmoorGames.Velk.Game.Localisation.Server;

namespace QuillmoorGames.Velk.Game.UI.Controls;

/// <summary>A pin on the map: a small canvas that faces the camera.</summary>
public sealed class LocationMarkerViewModel : ViewModel<LocationMarkerModel>
{
    public const string IsVisibleFlag = "IsVisible";
    /// <summary>
    /// Driven by IsRanked, not by whether the object itself is active.
    /// </summary>
    public const string IsActiveFlag = "IsActive";
    public const string IsFeaturedFlag = "IsFeatured";

    /// <summary>A change of scale smaller than this is not worth gliding through.</summary>
    const float SmallScaleChange = 0.1f;

    public LocationLookAtCamera? lookAtCamera;
    public Canvas? canvas;
    public Button? selectButton;
    public ServerLocaliseText? nameLocText;
    public SceneObject? featuredContainer;
    public Image? icon;
    public IdToMaterialMapping? iconMapping;
    public List<TimeRemainingViewModel> timeRemaining = [];
    public Transform? zoomScalableContainer;
    public float zoomScaleSmoothTime = 1;
    public LocaliseText? featuredLocText;
    public DownloadedTexture? featuredImage;
    public DownloadedTexture? locationBackgroundImage;
    public SceneObject? smallTooltip;
    public ServerLocaliseText? tooltipTitleLocText;
    public ServerLocaliseText? tooltipDescriptionLocText;
    public TweenPlayer? matchmakingSpinner;
    public float dormantMinY;
    public float activeMinY;
    public Animator? animator;
    public LocalisedString? featuredLocString;
    public LocalisedString? featuredNextLocString;
    public LocalisedString? timerExpiredIncomingLocString;
    public LocalisedString? timerExpiredOutgoingLocString;
    public BaseFtueDarkenShowAbove? ftueDarkenShowAboveCanvas;
    public string ftueIdFormat = "{0}";

    float targetScale = 1;
    /// <summary>
    /// SmoothDamp reads and updates this speed through ref, so it has to outlive the frame.
    /// </summary>
    float scaleVelocity;

    public void SetCamera(Camera? camera)
    {
        // The facing component and the canvas must share one camera. Without one, the facing
        // component leaves the pin's rotation as it is.
        lookAtCamera?.viewCamera = camera;
        canvas?.WorldCamera = camera;
    }

    public void UpdateVisibility(LocationVisibilityResult result)
    {
        targetScale = result.Scale;
        // With the scale at 1, a target of 1.05 is set at once, while a target of 1.5 is left for
        // OnUpdate to glide to. Zeroing the velocity keeps leftover speed out of the next glide.
        if (
            zoomScalableContainer.Exists()
            && MathF.Abs(zoomScalableContainer.LocalScale.X - targetScale) < SmallScaleChange
        )
            (zoomScalableContainer.LocalScale, scaleVelocity) = (new(targetScale), 0);
        animator?.SetBool(IsVisibleFlag, result.Visible);
    }

    protected override void OnStart() => Forward(selectButton, model => model.OnClick);

    protected override void OnUpdate()
    {
        // Only X is compared, because the scale is written with the same value on each axis.
        if (zoomScalableContainer is { LocalScale.X: var scale } && scale != targetScale)
            zoomScalableContainer.LocalScale = new(
                Maths.SmoothDamp(scale, targetScale, ref scaleVelocity, zoomScaleSmoothTime, Time.Delta)
            );
    }

    protected override void OnModelChanged(LocationMarkerModel model)
    {
        Place(model);
        ShowFeature(model);
        ShowLook(model);

        animator?.SetBool(IsActiveFlag, model.IsRanked);
        animator?.SetBool(IsFeaturedFlag, model.IsFeatured);
        matchmakingSpinner?.SetActive(model.ShowSpinner);
        tooltipTitleLocText?.SetKey(model.TooltipTitleLocString);
        tooltipDescriptionLocText?.SetKey(model.TooltipDescLocString);
        smallTooltip.DoTweenSetActive(model.ShowTooltip).Forget();
        selectButton?.Enabled = !model.Hidden;
        ftueDarkenShowAboveCanvas?.Id = FtueId(model.Id);
    }

    void Place(LocationMarkerModel model)
    {
        SceneObject.Name = $"LocationMarker - {model.Name} - {model.VisibilityType}";
        // The height is a floor, not an offset: with a minimum of 2, a location at height 0.5 is
        // raised to 2 and one at 3 stays at 3. Ranked pins have their own minimum.
        Transform.LocalPosition = model.Position with
        {
            Y = MathF.Max(model.Position.Y, model.IsRanked ? activeMinY : dormantMinY),
        };
        this.SetActive(!model.Hidden);
        // This must come before the sorting order is read from the sibling index, so that a
        // selected pin is drawn above its siblings.
        if (model.Selected)
            Transform.SetAsLastSibling();
        canvas?.SortingOrder = Transform.SiblingIndex;
    }

    void ShowFeature(LocationMarkerModel model)
    {
        foreach (var countdown in timeRemaining)
        {
            countdown.SetActive(model.TimeRemainingModel is not null);
            // A running feature is about to leave when its countdown expires, and any other is
            // about to arrive.
            countdown.ExpiredString = model.IsFeatured ? timerExpiredOutgoingLocString : timerExpiredIncomingLocString;
            countdown.Model = model.TimeRemainingModel;
        }

        var featured = model.IsFeatured || model.WillBeFeatured;
        featuredContainer.DoTweenSetActive(featured).Forget();
        // When no feature runs or is coming, the text keeps its last words while its container is
        // switched off.
        if (featured)
            featuredLocText?.Set(model.IsFeatured ? featuredLocString : featuredNextLocString);
        // A feature that is still to come does not load its picture; the image is left as it was.
        if (model.IsFeatured)
            featuredImage?.SetAsset(model.FeaturedImage, AssetType.MapPinFeaturedImage, hideIfEmptyOrNull: true);
    }

    void ShowLook(LocationMarkerModel model)
    {
        nameLocText?.SetKey(model.Name);
        icon?.Material = iconMapping?.GetDataForId(model.Clan);
        if (model.IsRanked)
            locationBackgroundImage?.SetAsset(model.Background, AssetType.MapPinBackground, hideIfEmptyOrNull: true);
        // Inactive children are included so that one switched on later already has the clan's
        // look. A missing clan is passed as an empty string.
        foreach (var setter in this.GetComponentsInChildren<IClanSetter>(includeInactive: true))
            setter.SetClan(model.Clan ?? "");
    }

    string FtueId(string id)
    {
        try
        {
            // The format "pin_{0}" with the id "a" gives "pin_a". A malformed format, or one that
            // asks for "{1}", throws and is then used as the id unchanged.
            return string.Format(CultureInfo.InvariantCulture, ftueIdFormat, id);
        }
        catch (FormatException)
        {
            return ftueIdFormat;
        }
    }
}
