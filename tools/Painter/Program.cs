using Tamberlyn.Engine;
using Tamberlyn.Painter;

switch (args)
{
    case ["paint"]:
        Workshop.Paint(new Studio());
        return 0;
    case ["sheets", .. var rest]:
        var folder = rest.Length > 0 ? rest[0] : Path.Combine(Path.GetDirectoryName(Assets.Root)!, "out", "sheets");
        Workshop.WriteSheets(new Studio(), folder, rest.Length > 1 ? rest[1].Split(',') : [""]);
        return 0;
    default:
        Console.WriteLine("""
            Paints the pictures of all blocks and figures.
              paint                      write the pictures and icons into the assets folder
              sheets [FOLDER [NAMES]]    write contact sheets to look at (default: out/sheets), of all blocks or of those whose names start so
            """);
        return 1;
}
