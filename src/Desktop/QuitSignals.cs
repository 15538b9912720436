using System.Runtime.InteropServices;

namespace QuillmoorGames.Velk.Desktop;

/// <summary>Turns Ctrl+C and a request to terminate into an orderly end, so that saves are written. A second one ends the process.</summary>
sealed class QuitSignals : IDisposable
{
    readonly CompositeDisposable registrations;
    bool wasSignalled;

    public QuitSignals(Action quit)
    {
        registrations =
        [
            PosixSignalRegistration.Create(PosixSignal.SIGINT, Handle),
            PosixSignalRegistration.Create(PosixSignal.SIGTERM, Handle),
        ];

        void Handle(PosixSignalContext signal)
        {
            signal.Cancel = !wasSignalled;
            wasSignalled = true;
            quit();
        }
    }

    public void Dispose() => registrations.Dispose();
}
