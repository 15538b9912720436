/*
 * Keeps the accounts in the database: creates, finds, renames and deletes them. Reads share one
 * SELECT and one row mapping, to which the callers, the link lookups among them, add their joins
 * and conditions. Account records are immutable, so a change reaches the table and not the records
 * already read.
 */
namespace QuillmoorGames.Velk.LocalServer.Accounts;

/// <summary>Who a player is; what they own is their <see cref="Profile"/>.</summary>
public sealed record Account(string Id, string Username, string DisplayName, DateTimeOffset CreateTime);

/// <summary>Accounts, and the devices and platform users that sign in to them.</summary>
public sealed partial class AccountStore(Database database, Connections connections, TimeProvider clock)
{
    const int MaxNameLength = 32;
    /// <summary>
    /// Query reads these columns by position, so keep their order. The id is qualified because the
    /// joined tables have an id too.
    /// </summary>
    const string Select = "SELECT accounts.id, username, display_name, create_time FROM accounts";

    static readonly string[] NameMoods =
    [
        "Quiet",
        "Swift",
        "Bold",
        "Sly",
        "Pale",
        "Lucky",
        "Grey",
        "Keen",
        "Wry",
        "Lone",
    ];
    static readonly string[] NameCreatures =
    [
        "Heron",
        "Otter",
        "Moth",
        "Magpie",
        "Eel",
        "Marten",
        "Gull",
        "Fox",
        "Wren",
        "Pike",
    ];

    public Account? Find(string id) => Query($"{Select} WHERE id = $1", id).SingleOrDefault();

    public List<Account> All() => Query($"{Select} ORDER BY create_time");

    /// <summary>Nothing signs in to the new account until the caller links something to it.</summary>
    public Account Create()
    {
        var id = Guid.NewGuid();
        var name = $"{Random.Shared.GetItems(NameMoods, 1)[0]} {Random.Shared.GetItems(NameCreatures, 1)[0]}";
        // The username is the first 12 hex digits of the id: 3f2a9c41-7be0-... gives 3f2a9c417be0.
        // The display name is one of 100 pairs, so expect repeats.
        var account = new Account(id.ToString(), id.ToString("N")[..12], name, clock.GetUtcNow());
        database.Execute(
            "INSERT INTO accounts VALUES ($1, $2, $3, $4)",
            account.Id,
            account.Username,
            account.DisplayName,
            account.CreateTime
        );
        return account;
    }

    public void Rename(Account account, string displayName)
    {
        // Trimming before the check means that a name of spaces alone counts as empty and is
        // refused.
        var name = displayName.Trim();

        // Other players' clients show the name as rich text.
        if (name.Length is 0 or > MaxNameLength || name.Any(letter => char.IsControl(letter) || letter is '<' or '>'))
            throw Refusal.Invalid($"A name has 1 to {MaxNameLength} characters and no angle brackets.");

        database.Execute("UPDATE accounts SET display_name = $2 WHERE id = $1", account.Id, name);
    }

    public void Delete(Account account)
    {
        database.Execute("DELETE FROM objects WHERE user_id = $1; DELETE FROM accounts WHERE id = $1", account.Id);
        // The connections are looked up now but closed only after the commit, so no player is cut
        // off before the deletion holds.
        foreach (var connection in connections.Of(account.Id))
            database.AfterCommit(connection.Close);
    }

    List<Account> Query(string sql, params ReadOnlySpan<object> parameters) =>
        database.Query(
            row => new Account(row.GetString(0), row.GetString(1), row.GetString(2), row.GetTime(3)),
            sql,
            parameters
        );
}
