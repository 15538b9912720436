namespace QuillmoorGames.Velk.Game.Loaders;

/// <summary>Lets one press act at a time. What is pressed meanwhile does nothing, so that a double click acts once.</summary>
sealed class PressGuard
{
    public bool IsBusy { get; private set; }

    public async Task Run(Func<Task> act)
    {
        if (IsBusy)
            return;

        IsBusy = true;
        try
        {
            await act();
        }
        finally
        {
            IsBusy = false;
        }
    }
}
