/*
 * Chains file work into a single queue of tasks: Save and Load wrap their work in Enqueue, which
 * appends it to the last operation and returns an observable of the outcome. RunLogged logs a
 * failure on the worker, and Deliver then passes it to the disk notice and the observer. Saves go
 * to a temporary file that is renamed over the real one.
 */
using System.Text;
using Newtonsoft.Json;

namespace QuillmoorGames.Velk.Game.Files;

/// <summary>JSON files on the local disk, readable by their owner only. Operations run one at a time, in the order they were asked for.</summary>
public sealed class LocalFileFileIoHandler(FullDiskNotice fullDisk) : IFileIo
{
    static readonly JsonSerializerSettings SaveSettings = new()
    {
        Formatting = Formatting.Indented,
        NullValueHandling = NullValueHandling.Ignore,
    };

    static readonly Lock LockFileSave = new();
    /// <summary>
    /// Tail of the queue. It is static, so all instances share one order of operations.
    /// </summary>
    static Task lastOperation = Task.CompletedTask;

    public IObservable<Unit> Save(object dataToSave, string fileName)
    {
        // Serialised on the caller's thread, so that later changes to the record cannot tear the file.
        var text = Snapshot(dataToSave);
        // A record that could not be serialised throws inside the operation, before the file is
        // touched, and so is logged and delivered like a disk failure.
        return Enqueue(
            $"Unable to save '{fileName}'",
            () =>
            {
                WriteAtomically(fileName, text.GetAwaiter().GetResult());
                return Unit.Default;
            }
        );
    }

    public IObservable<T?> Load<T>(string fileName) =>
        Enqueue(
            $"Unable to deserialize '{fileName}'",
            () => File.Exists(fileName) ? JsonConvert.DeserializeObject<T>(File.ReadAllText(fileName)) : default
        );

    public async Task<string> SetAside(string fileName)
    {
        // Takes the first free number: if "a.json.unreadable-1" exists, the path becomes
        // "a.json.unreadable-2".
        var aside = Enumerable
            .InfiniteSequence(1, 1)
            .Select(number => $"{fileName}.unreadable-{number}")
            .First(path => !Path.Exists(path));
        await OwnFiles.Move(fileName, aside);
        return aside;
    }

    /// <summary>
    /// Waiting for the tail covers the earlier operations, as each starts only after the one before
    /// it. Failures are suppressed here because they go to the observers.
    /// </summary>
    public void Flush() =>
        lastOperation.ConfigureAwait(ConfigureAwaitOptions.SuppressThrowing).GetAwaiter().GetResult();

    static Task<string> Snapshot(object record)
    {
        try
        {
            return Task.FromResult(JsonConvert.SerializeObject(record, SaveSettings));
        }
        catch (JsonException exception)
        {
            return Task.FromException<string>(exception);
        }
    }

    static void WriteAtomically(string fileName, string text)
    {
        var temporary = $"{fileName}.tmp";
        var options = new FileStreamOptions { Mode = FileMode.CreateNew, Access = FileAccess.Write };
        if (!OperatingSystem.IsWindows())
            options.UnixCreateMode = UnixFileMode.UserRead | UnixFileMode.UserWrite;

        // CreateNew fails on an existing file, so a leftover from an interrupted save must go
        // first. A new file is also what makes the owner-only mode apply.
        OwnFiles.Delete(temporary).GetAwaiter().GetResult();
        using (var file = new FileStream(temporary, options))
        {
            file.Write(Encoding.UTF8.GetBytes(text));
            // The bytes must reach the disk before the rename, or a power cut could leave the new
            // name on incomplete content.
            file.Flush(flushToDisk: true);
        }
        OwnFiles.Move(temporary, fileName, overwrite: true).GetAwaiter().GetResult();
    }

    IObservable<T> Enqueue<T>(string failure, Func<T> operation)
    {
        Task<T> running;
        // Reading the tail and replacing it must be one step, or two callers could follow the same
        // task and run together. The continuation runs even if the earlier operation failed.
        lock (LockFileSave)
            lastOperation = running = lastOperation.ContinueWith(
                _ => RunLogged(failure, operation),
                TaskScheduler.Default
            );

        // Keeps the result for late subscribers, so the work does not depend on anyone
        // subscribing.
        var outcome = new AsyncSubject<T>();
        Deliver(running, outcome).Forget();
        return outcome;
    }

    static T RunLogged<T>(string failure, Func<T> operation)
    {
        try
        {
            return operation();
        }
        catch (Exception exception)
        {
            GameLogger.Error($"{failure} - Message: '{exception.Message}'");
            throw;
        }
    }

    async Task Deliver<T>(Task<T> running, AsyncSubject<T> outcome)
    {
        try
        {
            outcome.OnNext(await running.Tracked());
        }
        catch (Exception exception)
        {
            fullDisk.ShowOnce(exception);
            outcome.OnError(exception);
            return;
        }
        // An AsyncSubject releases its value only on completion.
        outcome.OnCompleted();
    }
}
