namespace QuillmoorGames.Velk.Playthrough.Tests;

/// <summary>The pictures that the servers of all test processes have painted, in a folder, so that each is painted once.</summary>
sealed class SharedPictures(string folder)
{
    /// <summary>Waits if another process is painting the picture.</summary>
    public byte[] Find(string name, Func<byte[]> paint)
    {
        using var file = Open(Path.Combine(folder, name.Replace('/', '+')));
        if (file.Length == 0)
        {
            var painted = paint();
            file.Write(painted);
            return painted;
        }

        var picture = new byte[file.Length];
        file.ReadExactly(picture);
        return picture;
    }

    static FileStream Open(string path)
    {
        while (true)
        {
            try
            {
                return new(path, FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.None, bufferSize: 0);
            }
            catch (IOException) when (File.Exists(path))
            {
                Thread.Sleep(5);
            }
        }
    }
}
