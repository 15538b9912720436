namespace QuillmoorGames.Velk.Game.Loaders;

/// <summary>Lets one press act at a time. What is pressed meanwhile does nothing, so that a double click acts once.</summary>
sealed class PressGuard
{
    readonly ReactiveProperty<bool> isBusy = new();

    public IObservable<bool> IsBusyObservable => isBusy;
    public bool IsBusy => isBusy.Value;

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
