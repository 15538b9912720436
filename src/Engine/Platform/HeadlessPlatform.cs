/*
 * Keeps the state of a machine in plain properties and serves as its own display. The caller
 * queues events with Enqueue, which TryDequeueInput hands out oldest first, and sets what the
 * clock, gyroscope, browser and file dialogs answer. Requests are kept for inspection: the latest
 * audio source in AudioSource, accepted addresses in OpenedUrls.
 */
namespace Games.Quillmoor.Engine.Platform;

/// <summary>A platform with no window or devices, whose input and clock are driven by hand.</summary>
public sealed class HeadlessPlatform(string dataPath) : IPlatform, IDisplay
{
    readonly Queue<InputEvent> input = new();

    public IDisplay Display => this;
    public string ShippedPath { get; set; } = AppContext.BaseDirectory;
    public string DataPath => dataPath;
    public TimeProvider Clock { get; set; } = TimeProvider.System;
    public string Clipboard { get; set; } = "";
    public bool TextEntry { get; set; }
    public Vector3? Gyroscope { get; set; }

    public Vector2Int Size { get; set; } = new(540, 960);
    /// <summary>
    /// Follows Size, and is not reduced by Cutouts.
    /// </summary>
    public Rect SafeArea => new(Vector2.Zero, Size);
    public IReadOnlyList<Rect> Cutouts { get; set; } = [];
    public float Dpi => 96f;
    public bool KeepAwake { get; set; }
    public int TargetFrameRate { get; set; }

    public IAudioStream? AudioSource { get; private set; }
    public List<string> OpenedUrls { get; } = [];

    /// <summary>Whether anything on the device opens an address.</summary>
    public bool HasBrowser { get; set; } = true;

    /// <summary>What the file dialog answers.</summary>
    public string? FileToPick { get; set; }

    public void Enqueue(InputEvent next) => input.Enqueue(next);

    public bool TryDequeueInput(out InputEvent next) => input.TryDequeue(out next);

    public void SetAudioSource(IAudioStream? source) => AudioSource = source;

    public bool OpenUrl(string url)
    {
        // A refused address is not recorded.
        if (!HasBrowser || !Urls.IsOpenable(url))
            return false;

        OpenedUrls.Add(url);
        return true;
    }

    /// <summary>
    /// The task is already complete, and the answer is not checked against the extensions.
    /// </summary>
    public Task<string?> PickFile(params string[] extensions) => Task.FromResult(FileToPick);

    /// <summary>
    /// Shares its answer with PickFile, so a caller that needs two different paths must set
    /// FileToPick in between.
    /// </summary>
    public Task<string?> PickDestination(string suggestedName) => Task.FromResult(FileToPick);
}
