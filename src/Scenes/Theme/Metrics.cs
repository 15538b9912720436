namespace QuillmoorGames.Velk.Scenes;

/// <summary>The steps of spacing, in canvas units.</summary>
public static class Space
{
    public const float Tiny = 6;
    public const float Small = 12;
    public const float Medium = 24;
    public const float Large = 36;
    public const float Margin = 48;
    public const float Huge = 72;
}

/// <summary>The sizes that screens share, in canvas units.</summary>
public static class Sizes
{
    public const float ScreenWidth = 1080;
    public const float ScreenHeight = 1920;
    public const float ContentWidth = ScreenWidth - 2 * Space.Margin;

    /// <summary>The least height of anything that is pressed.</summary>
    public const float Touch = 108;
    public const float Button = 132;
    public const float Icon = 60;
    public const float Corner = 24;
}

/// <summary>The sizes of type. Nothing is set smaller than a caption.</summary>
public static class TypeSize
{
    public const float Display = 96;
    public const float Title = 64;
    public const float Heading = 44;
    public const float Body = 36;
    public const float Caption = 28;
}

/// <summary>The finishes of lettering.</summary>
public static class Lettering
{
    public static FontStyle Shadowed { get; } =
        new() { Shadow = Palette.Deep.WithAlpha(0.7f), ShadowOffset = new Vector2(0, -0.05f) };

    public static FontStyle OnBrass { get; } = new() { Accent = Palette.WarningInk };

    /// <summary>For text over art.</summary>
    public static FontStyle Outlined { get; } = new() { Outline = Palette.Deep, OutlineWidth = 0.09f };

    /// <summary>For small figures that a bright bar may fill behind.</summary>
    public static FontStyle OverBar { get; } = new() { Outline = Palette.Deep, OutlineWidth = 0.16f };
}

/// <summary>How long things take to come and go, in seconds.</summary>
public static class Pace
{
    public const float Quick = 0.15f;
    public const float Normal = 0.25f;
}

/// <summary>The sorting layers. Within one camera, a later layer is drawn over, and takes the pointer before, an earlier one.</summary>
public static class Layers
{
    public const string Background = "Background";
    public const string Screen = SortingLayers.Default;
    public const string Bars = "Bars";
    public const string Drawer = "Drawer";
    public const string Fullscreen = "Fullscreen";
    public const string Dialog = "Dialog";
    public const string Tooltip = "Tooltip";
    public const string Tutorial = "Tutorial";
    public const string Loading = "Loading";

    /// <summary>Confirmations, errors and the spinner, which may cover anything.</summary>
    public const string Alert = "Alert";

    internal static readonly string[] BackToFront =
    [
        Background,
        Screen,
        Bars,
        Drawer,
        Fullscreen,
        Dialog,
        Tooltip,
        Tutorial,
        Loading,
        Alert,
    ];
}
