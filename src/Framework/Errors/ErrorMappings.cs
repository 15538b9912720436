namespace Games.Quillmoor.Errors;

/// <summary>A row of a table that is keyed by error code.</summary>
public abstract record ErrorRow(string ErrorCode)
{
    internal static TRow? Find<TRow>(IReadOnlyList<TRow> rows, string? code)
        where TRow : ErrorRow => string.IsNullOrEmpty(code) ? null : rows.FirstOrDefault(row => row.ErrorCode == code);
}

/// <summary>The texts that explain one error code.</summary>
public sealed record ErrorInfo(string ErrorCode, LocalisedString Title, LocalisedString? Description)
    : ErrorRow(ErrorCode)
{
    /// <summary>Nothing is at fault, so there is no code to quote to anybody.</summary>
    public bool IsNoFault { get; init; }
}

/// <summary>The kind of handler that shows one error code.</summary>
public sealed record ErrorHandler(ErrorHandlerType Handler, string ErrorCode = "") : ErrorRow(ErrorCode);

/// <summary>The popup that belongs to one error code.</summary>
public sealed record ErrorPopup(string ErrorCode, LocalisedString Title, LocalisedString Description, string Popup)
    : ErrorRow(ErrorCode);

/// <summary>The id under which an <see cref="IErrorHandler"/> is bound.</summary>
public enum ErrorHandlerType
{
    Generic,
    Popup,
}

/// <summary>Maps error codes to their texts, and classifies them.</summary>
public sealed class ErrorCodeMapping
{
    public ErrorInfo? FallbackInfo { get; set; }
    public IReadOnlyList<ErrorInfo> ErrorInfoList { get; init; } = [];

    public static bool IsNetworkError(ErrorInfo? info) => info?.ErrorCode == ErrorCodes.NetworkError;

    public ErrorInfo? GetErrorInfoForErrorCode(string? code) => ErrorRow.Find(ErrorInfoList, code) ?? FallbackInfo;

    public bool IsUnknownError(ErrorDisplay display) => ErrorInfoList.All(info => info.ErrorCode != display.Code);

    public bool IsNetworkError(ErrorDisplay display) => IsNetworkError(GetErrorInfoForErrorCode(display.Code));
}

/// <summary>Maps error codes to the handler that shows them.</summary>
public sealed class ErrorHandlerMapping
{
    public ErrorHandler? FallbackHandler { get; set; }
    public IReadOnlyList<ErrorHandler> ErrorHandlers { get; init; } = [];

    public ErrorHandler? GetErrorHandlerForErrorCode(string? code) =>
        ErrorRow.Find(ErrorHandlers, code) ?? FallbackHandler;
}

/// <summary>Maps error codes to popups.</summary>
public sealed class ErrorPopupMapping
{
    public ErrorPopup? FallbackPopup { get; set; }
    public IReadOnlyList<ErrorPopup> ErrorPopups { get; init; } = [];

    public ErrorPopup? GetErrorPopupForErrorCode(string? code) => ErrorRow.Find(ErrorPopups, code) ?? FallbackPopup;
}

/// <summary>The three error tables of an application.</summary>
public sealed record ErrorOptions(
    ErrorHandlerMapping ErrorHandlerMapping,
    ErrorPopupMapping ErrorPopupMapping,
    ErrorCodeMapping ErrorCodeMapping
);
