using System.Buffers.Text;
using System.Security.Cryptography;
using System.Text;

namespace QuillmoorGames.Velk.LocalServer.Accounts;

/// <summary>What a token says: its session, the game account or live-operations identity, and its times in Unix seconds.</summary>
sealed record Claims(
    string Tid,
    string? Uid = null,
    string? Usn = null,
    string? Iid = null,
    long Iat = 0,
    long Exp = 0,
    bool Refresh = false
);

/// <summary>Signs JSON web tokens with a key that is made on the first start.</summary>
sealed class TokenSigner
{
    static readonly string Header = Base64Url.EncodeToString("""{"alg":"HS256","typ":"JWT"}"""u8);

    readonly byte[] key;

    public TokenSigner(Database database)
    {
        database.Execute(
            "INSERT OR IGNORE INTO settings VALUES ('signing_key', $1)",
            RandomNumberGenerator.GetHexString(64)
        );
        key = Convert.FromHexString(database.QueryTexts("SELECT value FROM settings WHERE name = 'signing_key'")[0]);
    }

    public string Sign(Claims claims) => Seal(Base64Url.EncodeToString(Encoding.UTF8.GetBytes(Json.Write(claims))));

    public Claims? Verify(string token) =>
        token.Split('.') is [_, var body, _]
        && CryptographicOperations.FixedTimeEquals(Encoding.UTF8.GetBytes(token), Encoding.UTF8.GetBytes(Seal(body)))
            ? Json.Read<Claims>(Encoding.UTF8.GetString(Base64Url.DecodeFromChars(body)))
            : null;

    string Seal(string body)
    {
        var signed = $"{Header}.{body}";
        return $"{signed}.{Base64Url.EncodeToString(HMACSHA256.HashData(key, Encoding.UTF8.GetBytes(signed)))}";
    }
}
