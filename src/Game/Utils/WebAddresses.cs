namespace QuillmoorGames.Velk.Game.Utils;

/// <summary>Addresses that lead out of the game. Of those that the server names, only the web's are opened or fetched.</summary>
public static class WebAddresses
{
    const string Mail = "mailto:";

    /// <summary>None unless the text is an absolute http or https address.</summary>
    public static Uri? Parse(string? text) =>
        Uri.TryCreate(text, UriKind.Absolute, out var address) && address.Scheme is "http" or "https" ? address : null;

    extension(IErrorService errors)
    {
        public void OpenWebPage(string? text)
        {
            if (Parse(text) is { } address)
                errors.Open(address.AbsoluteUri);
            else
                GameLogger.WarningFormat("The link '{0}' is not a web address, and was not opened.", text);
        }

        public void WriteMailTo(string? recipient) => errors.Open(Mail + recipient);

        /// <summary>A device without a browser leaves the player with the address.</summary>
        void Open(string address)
        {
            if (!Application.Current.Platform.OpenUrl(address))
                errors.ReportException(new AddressNotOpened(address.Replace(Mail, "", StringComparison.Ordinal)));
        }
    }
}

/// <summary>Nothing on this device opens the address.</summary>
public sealed class AddressNotOpened(string address) : ClientException("address_not_opened", address);
