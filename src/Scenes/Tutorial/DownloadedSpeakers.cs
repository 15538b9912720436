/*
 * Loads an avatar for each speaker and hands the speech view a new mapping from speaker to
 * portrait, as one whole.
 */
using QuillmoorGames.Velk.Game.Frontend.Sequences;
using QuillmoorGames.Velk.Game.LiveAssets;

namespace QuillmoorGames.Velk.Scenes;

/// <summary>Gives the speakers of a cut-scene the server's avatars for portraits.</summary>
sealed class DownloadedSpeakers(FrontendCharacterSpeechViewModel speech, Dictionary<string, string> avatarBySpeaker)
    : BaseDownloadedAsset<AssetType>
{
    /// <summary>
    /// CombineLatest waits until every avatar has arrived: with two of three loaded, the old
    /// mapping still stands. A later change to one portrait replaces the whole mapping again.
    /// </summary>
    protected override void OnCreated() =>
        Load(
            (loader, hold) =>
                avatarBySpeaker
                    .Select(speaker =>
                        loader
                            .GetSprite(new AssetPath(speaker.Value), AssetType.Avatar, out _)
                            .Select(portrait => (speaker.Key, new CharacterSpeakerEntry(portrait)))
                    )
                    .CombineLatest()
                    .Subscribe(portraits => speech.characterSpeakerMapping = new() { Rows = portraits })
                    .AddTo(hold)
        );
}
