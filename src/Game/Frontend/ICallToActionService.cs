namespace QuillmoorGames.Velk.Game.Frontend;

/// <summary>The counts on the badges of buttons and tabs, by id.</summary>
public interface ICallToActionService
{
    /// <summary>The visible count now, and again whenever any count changes.</summary>
    IObservable<int> SubscribeToCta(string cta);
    IObservable<bool> SubscribeToShowCta(string cta);
    void SetCta(string cta, int amount);
    void RemoveCta(string cta);
}
