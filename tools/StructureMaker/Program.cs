/*
 * Collects the models of each group and writes those whose names begin with the second argument
 * into that group's subfolder of the first argument.
 */
using Tamberlyn.Tools.StructureMaker;
using Tamberlyn.Tools.StructureMaker.Buildings;
using Tamberlyn.Tools.StructureMaker.Kinds;

if (args.Length is < 1 or > 2)
{
    Console.Error.WriteLine("""
        Usage:
          StructureMaker FOLDER [NAME]   write trees, rocks, ruins and houses as structure files; NAME is how those to write begin
        """);
    // A code other than 0 lets a calling script notice the wrong arguments.
    return 2;
}

var only = args.Length > 1 ? args[1] : "";
Write("Trees", Trees.All());
Write("Land", [.. Nature.All(), .. Ruins.All()]);
Write("Sea", Seabed.All());
Write("Caves", Caverns.All());
Write("Villages", Villages.All());
Write("Buildings", [.. Homes.All(), .. Ornaments.All(), .. Marvels.All(), .. Transport.All(), .. Works.All(), .. Strongholds.All()]);
return 0;

void Write(string folder, IEnumerable<Model> models)
{
    // The ordinal comparison is case-sensitive: "oak" selects oak1 but not Oak1.
    foreach (var model in models.Where(model => model.Name.StartsWith(only, StringComparison.Ordinal)))
        ModelWriter.Write(model, Path.Combine(args[0], folder));
}
