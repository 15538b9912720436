using Games.Quillmoor.Mappings;

namespace Games.Quillmoor.UIFramework.Localisation;

/// <summary>A font, and the style that suits it.</summary>
public sealed record LocalizedFontSettings(Font Font, FontStyle? Material = null);

/// <summary>The font of each language, by its code.</summary>
public sealed class LocalizedFont : BaseMapping<string, LocalizedFontSettings>;

/// <summary>Announces the settings of the selected language; null when it has none.</summary>
public delegate void UpdateFontEvent(LocalizedFontSettings? settings);

/// <summary>Gives the label on its object the font of the selected language.</summary>
public sealed class LocalizedFontEvent : Component
{
    public LocalizedFont? fonts;
    public bool setMaterial = true;

    readonly SerialDisposable following = new();

    public event UpdateFontEvent? OnUpdateAsset;

    public void UpdateAsset(LocalizedFontSettings? settings)
    {
        if (settings is not null && this.GetComponent<Label>() is { } label)
        {
            label.Font = settings.Font;
            if (setMaterial)
                label.Style = settings.Material;
        }
        OnUpdateAsset?.Invoke(settings);
    }

    protected override void OnEnabled() =>
        following.Disposable = LocalisationExtensions
            .OnLocaleChanged()
            .Subscribe(locale => UpdateAsset(fonts?.GetDataForId(locale.Code)));

    protected override void OnDisabled() => following.Disposable = null;
}
