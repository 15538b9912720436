namespace QuillmoorGames.Velk.Game.Loaders;

/// <summary>Lets one press act at a time. What is pressed meanwhile does nothing, so that a double click acts once.</summary>
sealed class PressGuard
{
    readonly ReactiveProperty<bool> isBusy = new();

    public IObservable<bool> IsBusyObservable => isBusy;
    public bool IsBusy => isBusy.Value;

    /// <summary>Keeps a screen as it stands for as long as the act lasts. One that loads meanwhile still gets its first model.</summary>
    public IObservable<T> HoldBack<T>(IObservable<T> changes) =>
        changes
            .CombineLatest(isBusy, (latest, isBusy) => (latest, isBusy))
            .Where((change, index) => index == 0 || !change.isBusy)
            .Select(change => change.latest);

    public async Task Run(Func<Task> act)
    {
        if (IsBusy)
            return;

        isBusy.Value = true;
        try
        {
            await act();
        }
        finally
        {
            isBusy.Value = false;
        }
    }
}
