using Games.Quillmoor.Errors;

namespace QuillmoorGames.Velk.Game.Network;

/// <summary>The server has no such thing.</summary>
public sealed class NotFound(Exception e) : ClientException("not_found", e.Message, e);

/// <summary>The player may not do this.</summary>
public sealed class PermissionDenied(Exception e) : ClientException("permission_denied", e.Message, e);

/// <summary>The server found fault with the request.</summary>
public sealed class InvalidArgument(Exception e) : ClientException("invalid_argument", e.Message, e);

/// <summary>The request was sound, but things are not, or no longer, as it needs them.</summary>
public sealed class NotPossibleNow(Exception e) : ClientException("not_possible_now", e.Message, e);
