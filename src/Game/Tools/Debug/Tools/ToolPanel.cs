using QuillmoorGames.Velk.Game.Utils;

namespace QuillmoorGames.Velk.Game.Debug;

/// <summary>The controls of a developer's scene. They fold away, run one operation at a time, and say how it ended.</summary>
public abstract class ToolPanel : Component
{
    const float FoldButtonWidth = 48;

    IDisposable? shown;
    string? error;
    bool isBusy;

    protected bool IsOpen { get; set; } = true;

    /// <summary>A line under the heading, until the next operation.</summary>
    protected string? Notice { get; set; }

    protected abstract void DrawControls();

    /// <summary>What stays beside the fold button.</summary>
    protected virtual void DrawHeading() { }

    protected override void OnEnabled() => shown = Gui.Show(Draw);

    protected override void OnDisabled() => shown?.Dispose();

    protected void Command(string caption, Func<Task> operation, float? width = null)
    {
        using var _ = Gui.Disabled(isBusy);
        if (Gui.Button(caption, width))
            Run(operation).Forget();
    }

    protected void Command(string caption, Action operation) =>
        Command(
            caption,
            () =>
            {
                operation();
                return Task.CompletedTask;
            }
        );

    protected async Task Run(Func<Task> operation)
    {
        (isBusy, error, Notice) = (true, null, null);
        try
        {
            await operation();
        }
        catch (Exception exception) when (exception is not OperationCanceledException)
        {
            GameLogger.Exception(exception);
            error = exception.Message;
        }
        finally
        {
            isBusy = false;
        }
    }

    void Draw()
    {
        using (Gui.Row())
        {
            IsOpen ^= Gui.Button(IsOpen ? "Hide tools" : "Show tools", FoldButtonWidth);
            DrawHeading();
        }

        // A column of its own, so that the controls below keep their places.
        using (Gui.Column())
        {
            CheatControls.ErrorLabel(error);
            if (Notice is not null)
                Gui.Label(Notice);
        }

        if (IsOpen)
            DrawControls();
    }
}
