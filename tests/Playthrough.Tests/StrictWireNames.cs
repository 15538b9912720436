using System.Runtime.CompilerServices;
using Newtonsoft.Json;

namespace QuillmoorGames.Velk.Playthrough.Tests;

/// <summary>
/// Players of an older game may meet a newer server, so a member that the client does not know is passed over. Here it is
/// an error: both are of one build, and one of them has misspelt it.
/// </summary>
static class StrictWireNames
{
    [ModuleInitializer]
    internal static void Insist() =>
        JsonConvert.DefaultSettings = () => new() { MissingMemberHandling = MissingMemberHandling.Error };
}
