/*
 * Owns the one SQLite connection and serialises all work on it with a lock that the holding thread
 * can take again. The outermost Transact goes through Commit, which begins, runs the work and
 * commits or rolls back; calls nested inside it just join in. Side effects wait in two lists:
 * afterCommit runs once the changes are stored, afterLoss once they are undone. Work has to be
 * synchronous, since anything it continues later would run outside the lock and the transaction.
 */
using Microsoft.Data.Sqlite;
using static SQLitePCL.raw;

namespace QuillmoorGames.Velk.LocalServer.Storage;

/// <summary>The SQLite file, and the one lock under which the whole server's state changes.</summary>
public sealed class Database : IDisposable
{
    const string Schema = """
        PRAGMA journal_mode = WAL;
        PRAGMA synchronous = NORMAL;
        PRAGMA foreign_keys = ON;
        BEGIN;
        CREATE TABLE IF NOT EXISTS settings (name TEXT PRIMARY KEY, value TEXT NOT NULL);
        CREATE TABLE IF NOT EXISTS ended_sessions (id TEXT PRIMARY KEY, forget_time INTEGER NOT NULL);
        CREATE TABLE IF NOT EXISTS accounts (
            id TEXT PRIMARY KEY, username TEXT NOT NULL, display_name TEXT NOT NULL, create_time INTEGER NOT NULL);
        CREATE TABLE IF NOT EXISTS devices (
            id TEXT PRIMARY KEY, user_id TEXT NOT NULL REFERENCES accounts ON DELETE CASCADE);
        CREATE TABLE IF NOT EXISTS platform_users (
            platform TEXT NOT NULL, id TEXT NOT NULL, user_id TEXT NOT NULL REFERENCES accounts ON DELETE CASCADE,
            PRIMARY KEY (platform, id), UNIQUE (user_id, platform));
        CREATE TABLE IF NOT EXISTS profiles (
            user_id TEXT PRIMARY KEY REFERENCES accounts ON DELETE CASCADE, value TEXT NOT NULL);
        CREATE TABLE IF NOT EXISTS objects (
            user_id TEXT NOT NULL, collection TEXT NOT NULL, key TEXT NOT NULL, value TEXT NOT NULL,
            permission_read INTEGER NOT NULL, permission_write INTEGER NOT NULL,
            create_time INTEGER NOT NULL, update_time INTEGER NOT NULL,
            PRIMARY KEY (user_id, collection, key));
        CREATE TABLE IF NOT EXISTS notifications (
            position INTEGER PRIMARY KEY AUTOINCREMENT, id TEXT NOT NULL,
            user_id TEXT NOT NULL REFERENCES accounts ON DELETE CASCADE, value TEXT NOT NULL);
        CREATE TABLE IF NOT EXISTS matches (id TEXT PRIMARY KEY, rules TEXT NOT NULL, terms TEXT NOT NULL);
        CREATE TABLE IF NOT EXISTS match_events (
            position INTEGER PRIMARY KEY AUTOINCREMENT,
            match_id TEXT NOT NULL REFERENCES matches ON DELETE CASCADE, value TEXT NOT NULL);
        CREATE INDEX IF NOT EXISTS events_of_match ON match_events (match_id);
        COMMIT;
        """;

    readonly Lock gate = new();
    readonly string path;
    readonly SqliteConnection connection;
    /// <summary>
    /// Guarded by the gate. An action added outside a transaction gets an empty one of its own,
    /// whose commit runs it at once.
    /// </summary>
    readonly List<Action> afterCommit = [];
    /// <summary>
    /// Emptied by every commit, so an action added outside a transaction is dropped unrun.
    /// </summary>
    readonly List<Action<Exception>> afterLoss = [];
    /// <summary>
    /// Tells a nested Transact to join in; false again by the time the actions of either list run.
    /// </summary>
    bool inTransaction;
    bool disposed;

    /// <param name="folder">Holds the file. If empty, the data lasts only as long as the server.</param>
    /// <exception cref="DamagedDataException">The file cannot be read.</exception>
    public Database(string folder)
    {
        // An in-memory database lives exactly as long as its connection. Without pooling,
        // disposing of the connection really closes the file.
        path = folder is "" ? ":memory:" : Path.Combine(Directory.CreateDirectory(folder).FullName, "server.db");
        connection = new(new SqliteConnectionStringBuilder { DataSource = path, Pooling = false }.ConnectionString);
        connection.Open();

        // The file holds the signing key and the device ids that sign players in.
        if (folder is not "" && !OperatingSystem.IsWindows())
            File.SetUnixFileMode(path, UnixFileMode.UserRead | UnixFileMode.UserWrite);
        // Checked before the schema writes to the file. The caller gets no object to dispose of
        // when a constructor throws, so the connection is closed here.
        if (!IsSound())
        {
            connection.Dispose();
            throw new DamagedDataException(path);
        }
        Execute(Schema);
    }

    /// <summary>Runs the work alone and as one transaction, or as part of the one that is open on this thread.</summary>
    public T Transact<T>(Func<T> work)
    {
        lock (gate)
        {
            ObjectDisposedException.ThrowIf(disposed, this);
            // There is no savepoint: only an exception that leaves the outermost work undoes
            // anything. If the outer work catches one from nested work, the nested changes are
            // committed with the rest.
            if (inTransaction)
                return work();

            var result = Commit(work);
            // Copied and cleared first, because an action may open a transaction that fills the
            // list anew. The gate is still held, so the actions of one commit finish before
            // another thread's transaction starts.
            Action[] actions = [.. afterCommit];
            afterCommit.Clear();
            foreach (var action in actions)
                action();
            return result;
        }
    }

    /// <summary>Like <see cref="Transact{T}"/>, but does nothing once the server has stopped, as suits a late timer.</summary>
    public void Transact(Action work)
    {
        // Held across the check and the call, so that Dispose cannot come between them.
        lock (gate)
        {
            if (disposed)
                return;

            Transact(() =>
            {
                work();
                return true;
            });
        }
    }

    /// <summary>Runs the action when the open transaction commits, and never if it rolls back.</summary>
    public void AfterCommit(Action action) => Transact(() => afterCommit.Add(action));

    /// <summary>Runs the action if the open transaction rolls back, and tells it why.</summary>
    public void AfterLoss(Action<Exception> action) => Transact(() => afterLoss.Add(action));

    /// <summary>Runs a statement whose parameters are $1, $2 and so on, and gives the number of rows changed.</summary>
    public int Execute(string sql, params ReadOnlySpan<object> parameters)
    {
        // Inside a transaction the statement is part of it; outside one, SQLite commits it by
        // itself.
        lock (gate)
        {
            using var command = Command(sql, parameters);
            return command.ExecuteNonQuery();
        }
    }

    /// <summary>
    /// Reads all rows before it returns, so no reader stays open while the caller goes on. The read
    /// function gets the same reader for each row and must take its values at once.
    /// </summary>
    public List<T> Query<T>(Func<SqliteDataReader, T> read, string sql, params ReadOnlySpan<object> parameters)
    {
        lock (gate)
        {
            using var command = Command(sql, parameters);
            using var row = command.ExecuteReader();
            List<T> results = [];
            while (row.Read())
                results.Add(read(row));
            return results;
        }
    }

    public List<string> QueryTexts(string sql, params ReadOnlySpan<object> parameters) =>
        Query(row => row.GetString(0), sql, parameters);

    /// <summary>
    /// Waits for a transaction on another thread to end. From then on, work with a result throws
    /// and work without one is skipped.
    /// </summary>
    public void Dispose()
    {
        lock (gate)
        {
            disposed = true;
            connection.Dispose();
        }
    }

    /// <summary>
    /// A sound file gives the single row "ok". Errors other than corruption, such as a locked file,
    /// pass to the caller, so that they are not reported as damage.
    /// </summary>
    bool IsSound()
    {
        try
        {
            return QueryTexts("PRAGMA quick_check(1)") is ["ok"];
        }
        catch (SqliteException e) when (e.SqliteErrorCode is SQLITE_CORRUPT or SQLITE_NOTADB)
        {
            return false;
        }
    }

    T Commit<T>(Func<T> work)
    {
        // Takes the write lock at once, so another writer of the file is met here and not halfway
        // through the work. It stands before the try because a failed BEGIN leaves nothing to roll
        // back.
        Execute("BEGIN IMMEDIATE");
        inTransaction = true;
        try
        {
            var result = work();
            // Inside the try, so that a commit that fails is rolled back and reported like failed
            // work.
            Execute("COMMIT");
            afterLoss.Clear();
            return result;
        }
        catch (Exception e)
        {
            // Cleared before the loss actions run, so that they can open transactions of their
            // own. They come after the rollback and therefore see the database as it was before.
            inTransaction = false;
            afterCommit.Clear();
            Action<Exception>[] actions = [.. afterLoss];
            afterLoss.Clear();
            RollBack();
            // A full disk or a failed write reaches the actions and the caller as
            // NotStoredException; any other exception is rethrown as it was.
            var isNotStored = e is SqliteException { SqliteErrorCode: SQLITE_FULL or SQLITE_IOERR };
            var failure = isNotStored ? new NotStoredException(path, e) : e;
            foreach (var action in actions)
                action(failure);
            if (isNotStored)
                throw failure;
            throw;
        }
        finally
        {
            inTransaction = false;
        }
    }

    /// <summary>
    /// Autocommit is 0 while a transaction is open. A ROLLBACK without one would fail and hide the
    /// first exception.
    /// </summary>
    void RollBack()
    {
        // After some failures, SQLite has done so by itself.
        if (sqlite3_get_autocommit(connection.Handle) == 0)
            Execute("ROLLBACK");
    }

    /// <summary>
    /// The first value becomes $1. Times are stored as whole Unix seconds, so 00:01:30.9 UTC on 1
    /// January 1970 becomes 90. The caller disposes of the command.
    /// </summary>
    SqliteCommand Command(string sql, ReadOnlySpan<object> parameters)
    {
        var command = connection.CreateCommand();
        command.CommandText = sql;
        for (var i = 0; i < parameters.Length; i++)
            command.Parameters.AddWithValue(
                $"${i + 1}",
                parameters[i] is DateTimeOffset time ? time.ToUnixTimeSeconds() : parameters[i]
            );
        return command;
    }
}

static class RowExtensions
{
    /// <summary>
    /// Reverses the conversion in Command: 90 gives 00:01:30 UTC, without the fraction or the
    /// offset that the time once had.
    /// </summary>
    public static DateTimeOffset GetTime(this SqliteDataReader row, int column) =>
        DateTimeOffset.FromUnixTimeSeconds(row.GetInt64(column));
}
