namespace Games.Quillmoor.UIFramework.Localisation;

/// <summary>Follows localised texts as streams, and binds labels to them.</summary>
public static partial class LocalisationExtensions
{
    /// <summary>The text, now and whenever it changes; one empty text for no reference.</summary>
    public static IObservable<string> Localise(this LocalisedString? reference) =>
        reference?.Changed ?? Observable.Return("");

    /// <summary>The ready text if there is one, otherwise the localised one.</summary>
    public static IObservable<string> MaybeLocalise(string? text, LocalisedString? reference) =>
        string.IsNullOrEmpty(text) ? reference.Localise() : Observable.Return(text);

    public static IDisposable Localise(this Label label, LocalisedString? reference) =>
        label.MaybeLocalise(null, reference);

    public static IDisposable MaybeLocalise(this Label label, string? text, LocalisedString? reference) =>
        MaybeLocalise(text, reference).Subscribe(value => label.Text = value);
}
