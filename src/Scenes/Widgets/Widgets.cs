using QuillmoorGames.Velk.Game.LiveAssets;
using QuillmoorGames.Velk.Game.Localisation.Server;
using QuillmoorGames.Velk.Game.UI;
using QuillmoorGames.Velk.Game.UI.Controls;

namespace QuillmoorGames.Velk.Scenes;

/// <summary>Templates of the controls that many screens share. Nest one with <c>Build()</c>, or hand it to a list.</summary>
public static partial class Widgets
{
    /// <summary>A count on the top right corner of its parent.</summary>
    public static Template<CallToActionViewModel> CallToAction =>
        new(view =>
            Box(view.panel = Badge(view.text = BadgeText()).Hidden()).Fill().Ghost().Named(nameof(CallToAction))
        );

    public static Template<TagViewModel> Tag { get; } =
        new(view => Chip(Palette.Brass, view.text = ChipText().FromServer()));

    public static Template<DropdownViewModel> DropdownControl { get; } = new(view => view.dropdown = Picker());

    /// <summary>A clock and the time left, in its two largest units.</summary>
    public static Template<TimeRemainingViewModel> Countdown { get; } =
        new(view =>
            Row(
                    Icon(Icons.Clock, 36).Tint(Palette.Muted),
                    view.Counting(Figure(size: TypeSize.Body).Tint(Palette.Muted.Lighter(0.4f)))
                )
                .Spaced(Space.Small)
                .Hug()
        );

    /// <summary>A text field with its length, and a mark for whether its text is valid.</summary>
    public static InputFieldViewModel TextField(int maxLength, Words hint = default, Sprite? icon = null)
    {
        var view = new InputFieldViewModel
        {
            maxCharacterLength = maxLength,
            validColour = Palette.Good,
            invalidColour = Palette.Bad,
            neutralColour = Colour.Clear,
        };
        var status = Row(
            view.characterCountText = Caption().OneLine().Also(count => count.SetActive(maxLength > 0)),
            view.validContainer = Icon(Icons.Tick, 42).Tint(Palette.Good).Hidden().SceneObject,
            view.invalidContainer = Icon(Icons.Warning, 42).Tint(Palette.Bad).Hidden().SceneObject
        );
        return Stack(
                view.inputField = TextInput(hint, icon),
                view.borderImage = Shape(Shapes.RoundedOutline, Colour.Clear),
                status.Spaced(Space.Small).At(Anchor.Right, Space.Medium).Ghost()
            )
            .As(view);
    }

    /// <summary>Makes a label a number that counts from value to value.</summary>
    public static NumberChangeViewModel Counter(this Label label) =>
        label.As(
            new NumberChangeViewModel
            {
                text = label,
                pulseInCurve = new(0.08f),
                pulseOutCurve = new(0.12f),
                textAnimScale = new(1.3f),
                maxAnimTime = 1,
            }
        );

    /// <summary>Gives a countdown its label and the usual wordings.</summary>
    public static Label Counting(this TimeRemainingViewModel view, Label label)
    {
        view.MaxTimeUnits = UiUtils.TimeUnits.Days;
        view.timeText = label.Localised();
        view.timeFormatStrings =
        [
            Strings.CountdownWeeks,
            Strings.CountdownDays,
            Strings.CountdownHours,
            Strings.CountdownMinutes,
        ];
        (view.timeString, view.expiredString, view.inactiveString) = (
            Strings.CountdownLeft,
            Strings.CountdownEnded,
            Strings.CountdownInactive
        );
        return label;
    }

    /// <summary>The component through which a view model gives the label keys of the server's texts.</summary>
    public static ServerLocaliseText FromServer(this Label label) =>
        label.As(new ServerLocaliseText { text = label, emptyIfNull = true });

    /// <summary>Has the label show one of the server's texts from the start.</summary>
    public static Label Reading(this Label label, string key) => label.Also(self => self.FromServer().initialKey = key);

    /// <summary>The component through which a view model gives the picture a downloaded sprite.</summary>
    public static DownloadedSprite Downloaded(this Image picture) =>
        picture.As(new DownloadedSprite { image = picture });

    public static DownloadedTexture Downloaded(this RawImage photo) =>
        photo.As(new DownloadedTexture { image = photo });
}
