/*
 * Tags a timeline player, so that code with no reference to it can reach it through FindWithTag
 * and then PlayableDirector.
 */
namespace QuillmoorGames.Velk.Game.Match.VFX;

/// <summary>Lets effect timelines find one of the scene's timeline players.</summary>
public sealed class PlayableDirectorTagHolder : Component
{
    public Tag directorTag;
    public TimelinePlayer? playableDirector;

    public enum Tag
    {
        None,
        PlayerScore,
        OpponentScore,
    }

    /// <summary>
    /// Looked up on this object at first use unless it was assigned, and then kept.
    /// </summary>
    public TimelinePlayer? PlayableDirector => playableDirector ??= this.GetComponent<TimelinePlayer>();

    public static PlayableDirectorTagHolder? FindWithTag(Tag tag) =>
        Application.Current.Scenes.FindAll<PlayableDirectorTagHolder>().Find(holder => holder.directorTag == tag);
}
