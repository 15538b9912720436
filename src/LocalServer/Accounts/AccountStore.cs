namespace QuillmoorGames.Velk.LocalServer.Accounts;

/// <summary>Who a player is; what they own is their <see cref="Profile"/>.</summary>
public sealed record Account(string Id, string Username, string DisplayName, DateTimeOffset CreateTime);

/// <summary>Accounts and the devices that sign in to them.</summary>
public sealed class AccountStore(Database database, Connections connections, TimeProvider clock)
{
    const int MaxNameLength = 32;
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

    public Account? FindByDevice(string deviceId) =>
        Query($"{Select} JOIN devices ON user_id = accounts.id WHERE devices.id = $1", deviceId).SingleOrDefault();

    public List<string> DevicesOf(Account account) =>
        database.QueryTexts("SELECT id FROM devices WHERE user_id = $1", account.Id);

    public Account Create(string deviceId)
    {
        var id = Guid.NewGuid();
        var name = $"{Random.Shared.GetItems(NameMoods, 1)[0]} {Random.Shared.GetItems(NameCreatures, 1)[0]}";
        var account = new Account(id.ToString(), id.ToString("N")[..12], name, clock.GetUtcNow());
        database.Execute(
            "INSERT INTO accounts VALUES ($1, $2, $3, $4)",
            account.Id,
            account.Username,
            account.DisplayName,
            account.CreateTime
        );
        Link(account, deviceId);
        return account;
    }

    public void Rename(Account account, string displayName)
    {
        var name = displayName.Trim();

        // Other players' clients show the name as rich text.
        if (name.Length is 0 or > MaxNameLength || name.Any(letter => char.IsControl(letter) || letter is '<' or '>'))
            throw Refusal.Invalid($"A name has 1 to {MaxNameLength} characters and no angle brackets.");

        database.Execute("UPDATE accounts SET display_name = $2 WHERE id = $1", account.Id, name);
    }

    public void Link(Account account, string deviceId)
    {
        if (deviceId.Length is < 10 or > 128)
            throw Refusal.Invalid("Device ID invalid, must be 10-128 bytes.");
        if (FindByDevice(deviceId) is { } holder && holder.Id != account.Id)
            throw new Refusal(GrpcCode.AlreadyExists, "Device ID is already in use.");

        database.Execute("INSERT OR IGNORE INTO devices VALUES ($1, $2)", deviceId, account.Id);
    }

    public void Unlink(Account account, string deviceId)
    {
        var devices = DevicesOf(account);
        if (devices.Count < 2 || !devices.Contains(deviceId))
            throw new Refusal(
                GrpcCode.PermissionDenied,
                "Cannot unlink last account identifier. Check profile exists and is not last link."
            );

        database.Execute("DELETE FROM devices WHERE id = $1", deviceId);
    }

    public void Delete(Account account)
    {
        database.Execute("DELETE FROM objects WHERE user_id = $1; DELETE FROM accounts WHERE id = $1", account.Id);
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
