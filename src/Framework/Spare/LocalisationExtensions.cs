namespace Games.Quillmoor.UIFramework.Localisation;

public static partial class LocalisationExtensions
{
    /// <summary>The selected language, now and after every change.</summary>
    public static IObservable<Locale> OnLocaleChanged() =>
        Observable.Defer(() => Localiser.Current.SelectedLocaleChanged.StartWith(Localiser.Current.SelectedLocale));

    /// <inheritdoc cref="Localise(LocalisedString)"/>
    public static IObservable<string> Observe(this LocalisedString? reference) => reference.Localise();
}
