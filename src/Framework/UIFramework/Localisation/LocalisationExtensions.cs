namespace Games.Quillmoor.UIFramework.Localisation;

/// <summary>Follows localised texts as streams, and binds labels to them.</summary>
public static class LocalisationExtensions
{
    /// <summary>The selected language, now and after every change.</summary>
    public static IObservable<Locale> OnLocaleChanged() =>
        Observable.Defer(() => Localiser.Current.SelectedLocaleChanged.StartWith(Localiser.Current.SelectedLocale));

    /// <summary>The text, now and whenever it changes; one empty text for no reference.</summary>
    public static IObservable<string> Localise(this LocalisedString? reference) =>
        reference?.Changed ?? Observable.Return("");

    /// <inheritdoc cref="Localise(LocalisedString)"/>
    public static IObservable<string> Observe(this LocalisedString? reference) => reference.Localise();

    /// <summary>The ready text if there is one, otherwise the localised one.</summary>
    public static IObservable<string> MaybeLocalise(string? text, LocalisedString? reference) =>
        string.IsNullOrEmpty(text) ? reference.Localise() : Observable.Return(text);

    public static IDisposable Localise(this Label label, LocalisedString? reference) =>
        label.MaybeLocalise(null, reference);

    public static IDisposable MaybeLocalise(this Label label, string? text, LocalisedString? reference) =>
        MaybeLocalise(text, reference).Subscribe(value => label.Text = value);
}
