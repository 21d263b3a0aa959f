namespace Tamberlyn.Tools.StructureMaker.Kinds;

/// <summary>Clouds are flat and made of squares, like everything that is worth looking at here.</summary>
static class Clouds
{
    public static IEnumerable<Model> All()
    {
        for (var number = 1; number <= 5; number++)
        {
            var model = new Model($"cloud{number}");
            for (var patch = 0; patch < 2 + number; patch++)
            {
                var (x, z) = (model.Draw(-4 - number, 2), model.Draw(-2 - number, 1));
                model.Fill(x, 0, z, x + model.Draw(2, 5 + number), 0, z + model.Draw(2, 4), "cloud");
            }
            yield return model;
        }
    }
}
