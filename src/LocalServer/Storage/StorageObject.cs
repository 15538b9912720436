using System.Security.Cryptography;
using System.Text;

namespace QuillmoorGames.Velk.LocalServer.Storage;

/// <summary>A JSON document under a collection and a key, owned by a player or by the server.</summary>
public sealed record StorageObject(string UserId, string Collection, string Key, string Value)
{
    public const int NoAccess = 0;
    public const int Owner = 1;
    public const int Everyone = 2;

    public int PermissionRead { get; init; } = Owner;
    public int PermissionWrite { get; init; } = NoAccess;
    public DateTimeOffset CreateTime { get; init; } = DateTimeOffset.UnixEpoch;
    public DateTimeOffset UpdateTime { get; init; } = DateTimeOffset.UnixEpoch;

    public string Version => Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(Value)), 0, 16);

    public bool IsReadableBy(string userId) =>
        PermissionRead == Everyone || (PermissionRead == Owner && UserId == userId);
}

/// <summary>Names an object to read or delete; without a user it names one of the server's.</summary>
public sealed record StorageId(string Collection, string Key, string? UserId = null, string? Version = null);

/// <summary>A player's write. The version "*" only creates, any other must be the stored one, and none overwrites.</summary>
public sealed record StorageWrite(
    string Collection,
    string Key,
    string Value,
    string? Version = null,
    int PermissionRead = StorageObject.Owner,
    int PermissionWrite = StorageObject.Owner
);
