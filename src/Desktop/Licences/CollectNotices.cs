/*
 * Builds one text of package notices during the build, from the paths of published files. Execute
 * reduces those paths to package folders, lists each package from its nuspec, then appends the
 * other works, the licences known only by name, and the texts that TermsIn finds in the packages.
 * A named licence with no text is logged as an error, which makes the task fail.
 */
using System;
using System.Collections.Generic;
using System.IO;
using System.Linq;
using System.Text;
using System.Text.RegularExpressions;
using System.Xml.Linq;
using Microsoft.Build.Framework;
using Microsoft.Build.Utilities;

/// <summary>Writes down whose packages the published files come from, and on what terms. The build compiles and runs it.</summary>
public sealed class CollectNotices : Task
{
    static readonly Regex Terms = new Regex("licen[sc]e|notice", RegexOptions.IgnoreCase);

    [Required]
    public string[] Files { get; set; }

    [Required]
    public string PackageFolder { get; set; }

    /// <summary>Holds the text of each licence that a package names without bringing it.</summary>
    [Required]
    public string LicenceFolder { get; set; }

    /// <summary>Names the works that come from no package, and their terms.</summary>
    [Required]
    public string OtherWorks { get; set; }

    [Required]
    public string Output { get; set; }

    public override bool Execute()
    {
        // PackageFolder must end in a separator, since what follows it is split into name and
        // version: under /p/, the file /p/skia/2.0/lib/a.dll gives /p/skia/2.0.
        var folders = Files
            .Where(file => file.StartsWith(PackageFolder))
            .Select(file => file.Substring(PackageFolder.Length).Split('/', '\\'))
            .Select(path => Path.Combine(PackageFolder, path[0], path[1]))
            .Distinct()
            .OrderBy(folder => folder)
            .ToList();
        var text = new StringBuilder("Velk is made with these packages. The terms of all of them follow.\n");
        var named = new SortedSet<string>();
        foreach (var folder in folders)
        {
            var about = XDocument.Load(Directory.GetFiles(folder, "*.nuspec").Single()).Descendants().ToList();
            // Local names are compared because the elements may carry an XML namespace. An absent
            // element gives null.
            string Read(string name) => about.Find(item => item.Name.LocalName == name)?.Value.Trim();

            text.Append(
                $"\n{Read("id")} {Read("version")}: {Read("license")}\n    {Read("copyright") ?? Read("authors")}\n"
            );
            // The licence is either a file in the package, left for TermsIn to find, or a name to
            // look up in LicenceFolder.
            if (!File.Exists(Path.Combine(folder, Read("license"))))
                named.Add(Read("license"));
        }

        text.Append($"\n{File.ReadAllText(OtherWorks)}");
        foreach (var licence in named)
            Append(licence, Path.Combine(LicenceFolder, $"{licence}.txt"));
        // Grouping by the whole text prints identical terms once, under the names of all packages
        // that share them.
        foreach (var same in folders.SelectMany(TermsIn).GroupBy(terms => File.ReadAllText(terms.File)))
            Append(string.Join(", ", same.Select(terms => terms.Package).Distinct()), same.First().File);

        File.WriteAllText(Output, text.ToString());
        // Missing texts are logged without stopping, so one run reports them all.
        return !Log.HasLoggedErrors;

        void Append(string title, string file)
        {
            if (File.Exists(file))
                text.Append($"\n\n==== {title} ====\n\n{File.ReadAllText(file).Trim()}\n");
            else
                Log.LogError($"A package is used on the terms of {title}. Add their text as {file}");
        }
    }

    static IEnumerable<(string Package, string File)> TermsIn(string folder) =>
        Directory
            .GetFiles(folder, "*", SearchOption.AllDirectories)
            .Where(file => Terms.IsMatch(Path.GetFileName(file)))
            .Select(file => (Path.GetFileName(Path.GetDirectoryName(folder)), file));
}
