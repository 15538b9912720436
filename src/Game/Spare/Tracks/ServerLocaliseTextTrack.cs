using ServerLabel = QuillmoorGames.Velk.Game.Localisation.Server.ServerLocaliseText;

namespace QuillmoorGames.Velk.Game.Playables.ServerLocaliseText;

/// <summary>A track of <see cref="ServerLocaliseTextClip"/>s, bound to a server-localised label.</summary>
public sealed class ServerLocaliseTextTrack : Track;

/// <summary>Gives the label a key each time that the clip is entered.</summary>
public sealed class ServerLocaliseTextClip(string serverLocString) : TimelineClip
{
    public override ClipBehaviour CreateBehaviour(TimelinePlayer player) =>
        new ServerLocaliseTextPlayableBehaviour(serverLocString);
}

sealed class ServerLocaliseTextPlayableBehaviour(string key) : ClipBehaviour
{
    public override void OnClipPlay() => Binding<ServerLabel>()?.SetKey(key);
}
