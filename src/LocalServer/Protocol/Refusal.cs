namespace QuillmoorGames.Velk.LocalServer.Protocol;

/// <summary>The gRPC status codes that the server answers with.</summary>
public enum GrpcCode
{
    InvalidArgument = 3,
    NotFound = 5,
    AlreadyExists = 6,
    PermissionDenied = 7,
    ResourceExhausted = 8,
    FailedPrecondition = 9,
    Internal = 13,
    Unauthenticated = 16,
}

/// <summary>Turns a request down and rolls back what it changed. The client recognises many of the messages by their text.</summary>
public sealed class Refusal(GrpcCode code, string message) : Exception(message)
{
    public GrpcCode Code { get; } = code;

    public int HttpStatus =>
        Code switch
        {
            GrpcCode.NotFound => 404,
            GrpcCode.AlreadyExists => 409,
            GrpcCode.PermissionDenied => 403,
            GrpcCode.Unauthenticated => 401,
            GrpcCode.Internal => 500,
            _ => 400,
        };

    public static Refusal Invalid(string message) => new(GrpcCode.InvalidArgument, message);

    public static Refusal NotFound(string message) => new(GrpcCode.NotFound, message);

    public static Refusal NotNow(string message) => new(GrpcCode.FailedPrecondition, message);

    public static Refusal Unauthenticated(string message) => new(GrpcCode.Unauthenticated, message);
}
