namespace QuillmoorGames.Velk.Game.Loaders.Errors;

/// <summary>A loader lacks a service that it needs.</summary>
public sealed class InvalidInjectionClientException(string injection, ISceneNode obj, Exception? inner = null)
    : ClientException("invalid_injection", $"Invalid injection: {obj.Describe()}' -> '{injection}'", inner);

/// <summary>A loader's scene left a field unwired.</summary>
public sealed class InvalidFieldClientException(string field, ISceneNode obj, Exception? inner = null)
    : ClientException("invalid_field", $"Invalid field: {obj.Describe()}' -> '{field}'", inner);

/// <summary>A loader was given data that it cannot show.</summary>
public sealed class InvalidDataClientException(string data, ISceneNode obj, Exception? inner = null)
    : ClientException("invalid_data", $"Invalid data: {obj.Describe()}' -> '{data}'", inner);

/// <summary>A route lacks a parameter that its loader needs.</summary>
public sealed class InvalidParamsClientException : ClientException
{
    const string Code = "invalid_params";

    public InvalidParamsClientException(string param, ISceneNode obj, Exception? inner = null)
        : base(Code, $"Invalid params: {obj.Describe()} -> '{param}'", inner) { }

    public InvalidParamsClientException(ISceneNode obj, Exception? inner = null)
        : base(Code, $"Invalid params: {obj.Describe()}'", inner) { }
}

/// <summary>A loader was asked for something that does not exist.</summary>
public sealed class InvalidIdClientException(ISceneNode obj, Exception? inner = null)
    : ClientException("invalid_id", $"Invalid id: {obj.Describe(quote: "'")}'", inner);

/// <summary>What a screen shows is no longer current. A loader leaves the screen without reporting it.</summary>
public sealed class ExpiredDataException(string field, Exception? inner = null)
    : ClientException("expired_data", $"Expired data: '{field}'", inner);

/// <summary>Wraps the failure of a load, so that only the loader that failed acts on it.</summary>
public sealed class LoaderException(ISceneNode obj, Exception? inner)
    : Exception($"Loader exception: {obj.Describe(quote: "'")}'", inner)
{
    public ISceneNode SourceLoader { get; } = obj;
}

file static class Descriptions
{
    public static string Describe(this ISceneNode node, string quote = "") =>
        $"'{node.SceneObject.Name}' -> {quote}{node.GetType().Name}";
}
