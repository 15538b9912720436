/*
 * Narrows a stream of JSON documents to the token at a JSON Pointer path, optionally converted to
 * a type; a null token stays null.
 */
using Newtonsoft.Json.Linq;

namespace Games.Quillmoor.Config;

public static partial class JSONConfig
{
    public static IObservable<JToken?> SubPath(this IObservable<JToken> documents, string path) =>
        documents.Select(document => JSONPointer.Get(document, path));

    public static IObservable<object?> SubPath(this IObservable<JToken> documents, string path, Type type) =>
        documents.SubPath(path).Select(token => token?.ToObject(type));
}
