/*
 * Puts the three error tables and the generic handler into the container as ready instances, and
 * registers a factory for the error service. The factory also subscribes to the "/error" section,
 * whose values are written into the settings object that the service reads.
 */
using Games.Quillmoor.Config;
using Newtonsoft.Json;

namespace QuillmoorGames.Velk.Game.Errors;

/// <summary>Binds the error tables, the handler that shows errors, and the error service with its configured filter.</summary>
public sealed class ErrorsInstaller(
    ErrorOptions options,
    FilteredErrorService.FilteredErrorSettings settings,
    IErrorHandler handler
) : IInstaller
{
    public void Install(Bindings bindings)
    {
        bindings.Instance(options.ErrorHandlerMapping);
        bindings.Instance(options.ErrorPopupMapping);
        bindings.Instance(options.ErrorCodeMapping);
        bindings.Instance(handler).WithId(ErrorHandlerType.Generic);
        bindings.Factory(CreateErrorService);
    }

    FilteredErrorService CreateErrorService(Container container)
    {
        // The subscription and the service share one settings object, so a value that arrives
        // later changes the running filter.
        container.Resolve<IConfigService>().GetConfig<ErrorConfiguration>("/error").Subscribe(Apply);
        return new FilteredErrorService(settings, options.ErrorCodeMapping);
    }

    /// <summary>
    /// Deconstruction goes by position: swapping the struct's two booleans would still compile, but
    /// exchange the switches.
    /// </summary>
    void Apply(ErrorConfiguration configuration) =>
        (settings.SuppressUnknownErrors, settings.SuppressNetworkErrors) = configuration;

    readonly record struct ErrorConfiguration(
        [property: JsonProperty("suppressUnknownErrors")] bool SuppressUnknownErrors,
        [property: JsonProperty("suppressNetworkErrors")] bool SuppressNetworkErrors
    );
}
