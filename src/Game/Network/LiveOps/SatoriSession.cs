/*
 * Keeps the two tokens and reads identity and expiry from the claims of the first, once, on
 * construction. A malformed token therefore makes the constructor throw, and a renewed session is
 * a new object.
 */
using System.Buffers.Text;
using System.Text;
using Newtonsoft.Json.Linq;

namespace QuillmoorGames.Velk.Game.Network.LiveOps;

/// <summary>A signed-in identity of the live-operations service, read from its two JSON web tokens.</summary>
public sealed class SatoriSession(string authToken, string refreshToken)
{
    public string AuthToken { get; } = authToken;
    public string RefreshToken { get; } = refreshToken;
    public string? IdentityId { get; } = (string?)Claims(authToken)["iid"];
    public DateTime ExpireTime { get; } = Expiry(authToken);

    public bool IsExpired => Time.UtcNow >= ExpireTime;

    /// <summary>
    /// The claim counts seconds from the Unix epoch. Without it the expiry is the epoch itself, so
    /// the session counts as expired from the start.
    /// </summary>
    static DateTime Expiry(string token) => DateTime.UnixEpoch.AddSeconds((long?)Claims(token)["exp"] ?? 0);

    /// <summary>
    /// Expects three parts between dots and decodes the middle one, whose URL-safe, unpadded Base64
    /// Convert.FromBase64String would not accept.
    /// </summary>
    static JObject Claims(string token) =>
        token.Split('.') is [_, var claims, _]
            ? JObject.Parse(Encoding.UTF8.GetString(Base64Url.DecodeFromChars(claims)))
            : throw new FormatException("The session token is not a JSON web token.");
}
