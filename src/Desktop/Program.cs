using Wardens.Desktop;

return args switch
{
    ["play"] => Play.Run(),
    ["shot", var name, var file, .. var options] => Shot.Run(name, file, options),
    ["check"] => Check.Run(),
    _ => Usage(),
};

static int Usage()
{
    Console.Error.WriteLine("usage: wardens play | check | shot NAME out.png [--size 1280x720] [--at SECONDS] [--language ENG]");
    return 2;
}
